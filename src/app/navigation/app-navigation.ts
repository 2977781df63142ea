import { Injectable, inject } from '@angular/core';
import { LiveStack, PageWatch } from './live-stack';
import { Navigation } from './navigation';
import { type StackedPage } from './page-stack';

@Injectable({ providedIn: 'root' })
export class AppNavigation extends Navigation {
  readonly rootStack = new LiveStack();
  /** Those of the open modals, from the first opened to the top one. */
  readonly modalStacks: LiveStack[] = [];
  private readonly watch = inject(PageWatch);

  get activeStacks(): readonly LiveStack[] {
    return [this.rootStack, ...this.modalStacks].flatMap((stack) => [...stackAndInner(stack)]);
  }

  get activeStack(): LiveStack {
    return this.activeStacks.at(-1)!;
  }

  get linkStack(): LiveStack {
    return [...stackAndInner(this.rootStack)].at(-1)!;
  }

  onWillEnter(callback: (page: StackedPage) => void): () => void {
    this.watch.willEnter.add(callback);
    return () => this.watch.willEnter.delete(callback);
  }
}

function* stackAndInner(stack: LiveStack | undefined): Generator<LiveStack> {
  for (; stack; stack = stack.top?.selected) yield stack;
}
