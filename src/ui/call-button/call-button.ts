import { settings } from '@settings';

/** In pixels from the top. The button can't be dragged higher, so it never covers the title bar. */
const topmost = 50;

/** A floating button that calls the customer service. The user can drag the button. */
export abstract class CallButton {
  /** In milliseconds. A shorter touch counts as a tap, even if the finger has moved. */
  protected abstract readonly maxTapDuration: number;

  protected readonly number = `tel:${settings.customerServicePhone}`;
  /** The position after the last drag. */
  protected place: Partial<Record<'left' | 'top' | 'right' | 'bottom', string>> = {};

  private startedAt = 0;
  private moved = false;
  private offset = { x: 0, y: 0 };

  protected touchStart(event: TouchEvent, link: HTMLElement): void {
    event.preventDefault();
    const { left, top } = link.getBoundingClientRect();
    const finger = event.touches[0];
    this.startedAt = performance.now();
    this.moved = false;
    this.offset = { x: finger.clientX - left, y: finger.clientY - top };
  }

  protected touchMove(event: TouchEvent, link: HTMLElement): void {
    this.moved = true;
    const { clientWidth, clientHeight } = document.documentElement;
    // In a wide window, the app is a narrow column, and the position is relative to this column.
    const { x, width } = link.closest('ion-app')?.getBoundingClientRect() ?? { x: 0, width: clientWidth };
    const finger = event.touches[0];
    const left = Math.min(Math.max(finger.clientX - x - this.offset.x, 0), width - link.offsetWidth);
    const top = Math.max(Math.min(finger.clientY - this.offset.y, clientHeight - link.offsetHeight), topmost);
    this.place = { left: `${left}px`, top: `${top}px`, right: 'auto', bottom: 'auto' };
  }

  protected touchEnd(link: HTMLElement): void {
    if (performance.now() - this.startedAt < this.maxTapDuration || !this.moved) link.click();
  }
}
