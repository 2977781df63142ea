import { Component, DestroyRef, ElementRef, afterNextRender, inject, output, viewChild } from '@angular/core';
import { liesOverPage } from './lies-over-page';

/**
 * What drops from a title or a bar over the page's content: `<drop-down slot="fixed" (giveUp)="isOpen = false">`. The
 * button that opens it has `aria-expanded`. Place it only while it is open.
 *
 * It takes the focus and gives it back to that button. The content below can't be reached meanwhile, and the Tab key
 * leads from the button straight to it and back, past whatever stands between them.
 */
@Component({
  selector: 'drop-down',
  template: `
    <button #shade type="button" class="cf-shade" aria-label="关闭" (click)="giveUp.emit()"></button>
    <ng-content />
  `,
  host: {
    class: 'cf-drop-down',
    '(document:keydown.escape)': 'giveUp.emit()',
    '(document:keydown.tab)': 'step($event, opener, shade().nativeElement)',
    '(document:keydown.shift.tab)': 'step($event, shade().nativeElement, opener)',
  },
})
export class DropDownComponent {
  readonly giveUp = output();

  protected readonly shade = viewChild.required<ElementRef<HTMLElement>>('shade');
  protected opener?: HTMLElement | null;

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const owner = inject(DestroyRef);
    liesOverPage(() => this.giveUp.emit());
    afterNextRender(() => {
      const page = host.closest('.ion-page');
      this.opener = page?.querySelector<HTMLElement>('[aria-expanded=true]');
      const content = page?.querySelector('ion-content')?.getScrollElement();
      void content?.then((below) => (below.inert = host.isConnected));
      const choice = host.querySelector<HTMLElement>('[aria-checked=true]');
      (choice ?? host.querySelector<HTMLElement>('button:not(.cf-shade)'))?.focus();

      owner.onDestroy(() => {
        void content?.then((below) => (below.inert = false));
        if (document.activeElement === document.body) this.opener?.focus({ preventScroll: true });
      });
    });
  }

  protected step(event: Event, from?: HTMLElement | null, to?: HTMLElement | null): void {
    if (!to || document.activeElement !== from) return;
    event.preventDefault();
    to.focus();
  }
}
