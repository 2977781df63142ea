import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';
import { Overlays } from '@app/navigation';

/** Put it on a dialog that stands in the page itself, so that no message lies over it. */
@Directive({ selector: '[pageDialog]' })
export class PageDialogDirective {
  constructor() {
    const dialog = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    inject(DestroyRef).onDestroy(inject(Overlays).makeRoomFor(dialog));
  }
}
