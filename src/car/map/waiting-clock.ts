/*
 * Shows a box at a position on the map and rewrites its text every second with the time since
 * `start`. `stop` ends the updates but leaves the box open with its last text.
 */
import { type Position } from '../core/car-order';
import { clockText, since } from '../core/times';
import { type OpenMap, lngLat } from './open-map';

/** A box on the map that shows the waiting time. */
export class WaitingClock {
  private readonly box = document.createElement('div');
  private timer?: ReturnType<typeof setInterval>;

  constructor() {
    this.box.style.cssText = `padding: var(--cf-gap-xs) var(--cf-gap-s); border: 1px solid silver; white-space: nowrap;
      border-radius: var(--cf-radius-s); background: var(--cf-card); font-size: var(--cf-size-small)`;
  }

  start({ maps, map }: OpenMap, at: Position): void {
    // The waiting time counts from this call, so a restart begins again at zero.
    const start = Date.now();
    const info = new maps.InfoWindow({ isCustom: true, offset: new maps.Pixel(16, -45) });
    // Ends an earlier run first, or two timers would write different times into the same box.
    this.stop();
    this.timer = setInterval(() => {
      this.box.textContent = `正在呼叫车辆，已等待${clockText(since(start))}`;
      info.setContent(this.box);
    }, 1000);
    info.open(map, lngLat(at));
  }

  stop(): void {
    clearInterval(this.timer);
  }
}
