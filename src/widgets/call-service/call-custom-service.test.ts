/*
 * Tests the draggable call button with made-up touches, a clock that only `touch` moves forward,
 * and a screen of 390 by 844 pixels. Calls are counted as clicks on the link.
 */
import { TestBed } from '@angular/core/testing';
import { settings } from '@settings';
import { CallCustomServiceComponent } from './call-custom-service.component';

describe('the button that calls the customer service', () => {
  let link: HTMLAnchorElement;
  let dialled: string[];
  // Keeps growing from test to test, which is harmless because only the time between two events
  // matters.
  let now = 0;
  let draw: () => void;

  /** Touches the button for `lasts` milliseconds, and moves the finger to these points. */
  function touch(lasts: number, ...points: [x: number, y: number][]) {
    const send = (type: string, [x, y]: [number, number]) => {
      const event = Object.assign(new Event(type, { cancelable: true }), { touches: [{ clientX: x, clientY: y }] });
      link.dispatchEvent(event);
      return event;
    };
    // The finger lands 10 pixels right of and below the button's corner. As the default is
    // prevented, a browser would send no click of its own, so the component must cause it.
    expect(send('touchstart', [310, 610]).defaultPrevented).toBe(true);
    points.forEach((point) => send('touchmove', point));
    now += lasts;
    // The point (0, 0) must have no effect: the button stays where the last move put it.
    send('touchend', [0, 0]);
    draw();
  }

  beforeEach(() => {
    vi.spyOn(performance, 'now').mockImplementation(() => now);
    vi.spyOn(document.documentElement, 'clientWidth', 'get').mockReturnValue(390);
    vi.spyOn(document.documentElement, 'clientHeight', 'get').mockReturnValue(844);
    const fixture = TestBed.createComponent(CallCustomServiceComponent);
    draw = () => fixture.detectChanges();
    draw();
    link = fixture.nativeElement.querySelector('a');
    // The button reports this place even after a drag, so each touch starts from the same corner.
    link.getBoundingClientRect = () => new DOMRect(300, 600, 50, 50);
    Object.defineProperties(link, { offsetWidth: { value: 50 }, offsetHeight: { value: 50 } });
    dialled = [];
    link.addEventListener('click', (event) => {
      event.preventDefault();
      dialled.push(link.href);
    });
  });
  afterEach(() => vi.restoreAllMocks());

  it('calls after a short touch or a touch without movement, but not after a drag', () => {
    touch(150, [340, 610]);
    touch(2000);
    touch(500, [340, 610]);
    const number = `tel:${settings.customerServicePhone}`;
    expect(dialled).toEqual([number, number]);
  });

  it('follows the finger, but stops at the edges of the screen', () => {
    const placeAfter = (x: number, y: number) => {
      touch(500, [x, y]);
      return [link.style.left, link.style.top];
    };
    // The finger's distance of 10 from the corner is kept: 110 - 10 = 100 and 210 - 10 = 200.
    expect(placeAfter(110, 210)).toEqual(['100px', '200px']);
    // 389 - 10 = 379 is cut to 390 - 50 = 340. 5 - 10 = -5 is raised to 50, because the upper
    // limit is not 0.
    expect(placeAfter(389, 5)).toEqual(['340px', '50px']);
    // 2 - 10 = -8 is raised to 0, and 900 - 10 = 890 is cut to 844 - 50 = 794.
    expect(placeAfter(2, 900)).toEqual(['0px', '794px']);
  });
});
