import { DestroyRef, Directive, ElementRef, afterNextRender, inject, output } from '@angular/core';
import { Overlays, activeControl, focus } from '@app/navigation';
import { liesOverPage } from './lies-over-page';

/**
 * Turns an element of the page's own template into a dialog: `<div pageDialog (giveUp)="isOpen = false">`. The dialog
 * must be the last element of the page. While it is open, no toast covers it, and the elements below can't be reached.
 */
@Directive({ selector: '[pageDialog]', host: { '(document:keydown.escape)': 'giveUp.emit()' } })
export class PageDialogDirective {
  readonly giveUp = output();

  constructor() {
    const dialog = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const owner = inject(DestroyRef);
    owner.onDestroy(inject(Overlays).makeRoomFor(dialog));
    liesOverPage(() => this.giveUp.emit());
    const opener = activeControl();
    afterNextRender(() => {
      const below = [...dialog.parentElement!.children].filter((each) => each !== dialog) as HTMLElement[];
      for (const each of below) each.inert = true;
      focus(dialog.querySelector('h2') ?? dialog);
      owner.onDestroy(() => {
        for (const each of below) each.inert = false;
        if (document.activeElement === document.body) opener?.focus({ preventScroll: true });
      });
    });
  }
}
