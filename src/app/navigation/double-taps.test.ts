/*
 * Sends fake clicks through the real listener and records in `taps` those that reach the body. An
 * ignored click leaves `taps` empty and the checkbox unchanged. The listener is installed once and
 * remembers the last tap across tests, so the tests keep apart by long pauses or another spot.
 */
import { keepDoubleTapsTogether } from './double-taps';

const taps: string[] = [];

/** The result of the fake `getAnimations()` for every element. */
let animations: object[] = [];

beforeAll(() => {
  Element.prototype.getAnimations = () => animations as Animation[];
  // Behaves like Firefox before version 121, in which `matches` throws an error for `:has()`.
  const { matches } = Element.prototype;
  vi.spyOn(Element.prototype, 'matches').mockImplementation(function (this: Element, selector) {
    if (selector.includes(':has(')) throw new SyntaxError(`'${selector}' is not a valid selector`);
    return matches.call(this, selector);
  });
  document.body.innerHTML =
    '<button id="one"><i></i></button><label id="other"><input type="checkbox" /></label><ion-router-outlet />';
  // The listener under test runs earlier, in the capture phase of the window, so a click that it
  // stops never arrives here.
  document.body.addEventListener('click', ({ target }) => taps.push((target as Element).localName));
  keepDoubleTapsTogether();
});

interface Tap {
  on: string;
  after?: number;
  x?: number;
  detail?: number;
  pointerType?: string;
  isNew?: boolean;
}

let time = 0;

function tap({ on, after = 200, x = 100, detail = 1, pointerType = 'touch', isNew }: Tap): void {
  animations = isNew ? [{ animationName: 'cf-new' }] : [];
  const event = new MouseEvent('click', { bubbles: true, cancelable: true, clientX: x, clientY: 300, detail });
  Object.defineProperties(event, { timeStamp: { value: (time += after) }, pointerType: { value: pointerType } });
  document.querySelector(on)!.dispatchEvent(event);
}

it.each<[string, Tap, boolean]>([
  ['does not hit another control that has appeared', { on: 'input' }, false],
  ['counts on the same control', { on: '#one' }, true],
  ['is a normal tap after a while', { on: 'input', after: 400 }, true],
  ['is ignored even later on a new button that decides something', { on: 'input', after: 5000, isNew: true }, false],
  ['is a normal tap at another spot', { on: 'input', x: 150, isNew: true }, true],
  ['is a normal click if the browser clicks the field of a label', { on: 'input', after: 1 }, true],
  ['is recognised by the mouse', { on: 'input', pointerType: 'mouse', detail: 2 }, false],
  ['is a normal click if the mouse does not count it as the second one', { on: 'input', pointerType: 'mouse' }, true],
  ['is a normal click if it comes from a key', { on: 'input', detail: 0, x: 100 }, true],
])('the second half of a double tap %s', (_, second, counts) => {
  // The icon lies in `#one`, so the button is remembered as the control. After almost ten seconds,
  // this tap can't continue an earlier one.
  tap({ on: 'i', after: 9999 });
  const field = document.querySelector('input')!;
  field.checked = false;
  taps.length = 0;
  tap(second);
  expect([taps.length > 0, field.checked]).toEqual([counts, counts && second.on === 'input']);
  if (counts) return;
  // A third quick tap belongs to the same double tap.
  tap(second);
  // An ignored tap keeps the control of the first tap but sets a new time, so the pause is counted
  // from the second tap.
  expect(taps).toEqual([]);
});

it('a tap on a page that is still moving does not begin a double tap, but can continue one', () => {
  tap({ on: 'ion-router-outlet', after: 9999, x: 300 });
  taps.length = 0;
  tap({ on: 'input', x: 300, isNew: true });
  expect(taps).not.toEqual([]);

  tap({ on: 'i', after: 9999 });
  tap({ on: 'ion-router-outlet' });
  taps.length = 0;
  // This tap comes 400 ms after the first, over the limit of 350 ms, but only 200 ms after the
  // ignored tap on the outlet.
  tap({ on: 'input' });
  expect(taps).toEqual([]);
});
