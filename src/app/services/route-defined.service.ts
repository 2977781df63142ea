// Nothing in the app uses this yet.
import { Injectable } from '@angular/core';
import { type PageStack } from '@app/navigation';

@Injectable({ providedIn: 'root' })
export class RouteDefinedService {
  /** Goes back to the topmost page with this name. Does nothing if there is none. */
  async backPage(name: string, stack: PageStack): Promise<void> {
    console.log('RouteDefinedService=====', stack);
    const at = stack.pages.map((page) => page.handle.name).lastIndexOf(name);
    if (at >= 0) void stack.popTo(at);
  }
}
