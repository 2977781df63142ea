import { settings } from '@settings';

/** How near to the top of the window the button may be dragged: it stays clear of the title bar. */
const topmost = 50;

/** A floating button that calls the customer service. It can be dragged out of the way. */
export abstract class CallButton {
  /** A touch shorter than so many milliseconds is a tap, even if the finger slipped. */
  protected abstract readonly tapLasts: number;

  protected readonly number = `tel:${settings.customerServicePhone}`;
  /** Where the last drag left the button. */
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
    // In a wide window the app is a column, and the button is placed within that.
    const { x, width } = link.closest('ion-app')?.getBoundingClientRect() ?? { x: 0, width: clientWidth };
    const finger = event.touches[0];
    const left = Math.min(Math.max(finger.clientX - x - this.offset.x, 0), width - link.offsetWidth);
    const top = Math.max(Math.min(finger.clientY - this.offset.y, clientHeight - link.offsetHeight), topmost);
    this.place = { left: `${left}px`, top: `${top}px`, right: 'auto', bottom: 'auto' };
  }

  protected touchEnd(link: HTMLElement): void {
    if (performance.now() - this.startedAt < this.tapLasts || !this.moved) link.click();
  }
}
