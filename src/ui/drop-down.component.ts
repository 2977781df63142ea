import { Component, DestroyRef, ElementRef, afterNextRender, inject, output, viewChild } from '@angular/core';
import { liesOverPage } from './lies-over-page';

/**
 * A panel that drops down over the page's content: `<drop-down slot="fixed" (giveUp)="isOpen = false">`. Render the
 * panel only while it is open. The button that opens the panel needs `aria-expanded`: the Tab key moves from this
 * button directly into the panel, and the focus returns to the button when the panel closes.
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
