export interface Position {
  x: number;
  y: number;
}

/** A gesture with fingers or the mouse. Movement, scale and rotation count from the start of the gesture. */
export interface Gesture {
  /** One finger pans, two fingers pinch and rotate. */
  type: 'pan' | 'pinch';
  /** Movement of the fingers' midpoint, in pixels. */
  deltaX: number;
  deltaY: number;
  /** The midpoint of the fingers, in window coordinates. */
  center: Position;
  scale: number;
  /** In degrees, clockwise. Continues beyond 360. */
  rotation: number;
}

interface GestureHandlers {
  start(gesture: Gesture): void;
  move(gesture: Gesture): void;
  end(gesture: Gesture): void;
}

/** A shorter movement, in pixels, is a tap and no gesture. */
const slop = 6;

/**
 * Swiping over the element no longer scrolls the page. When a finger is added or lifted, the current gesture ends, and
 * a new one begins.
 */
export function followGestures(element: HTMLElement, handlers: GestureHandlers): void {
  const fingers = new Map<number, Position>();
  let first = stance(fingers);
  let last = first;
  let rotation = 0;
  let current: Gesture | undefined;

  const begin = () => {
    if (current) handlers.end(current);
    current = undefined;
    first = last = stance(fingers);
    rotation = 0;
  };

  const moved = (event: PointerEvent) => {
    if (!fingers.has(event.pointerId)) return;
    fingers.set(event.pointerId, positionOf(event));
    const now = stance(fingers);
    rotation += ((now.angle - last.angle + 540) % 360) - 180;
    last = now;

    const [deltaX, deltaY] = [now.x - first.x, now.y - first.y];
    if (!current && fingers.size === 1 && Math.hypot(deltaX, deltaY) < slop) return;
    const gesture: Gesture = {
      type: fingers.size === 1 ? 'pan' : 'pinch',
      deltaX,
      deltaY,
      center: { x: now.x, y: now.y },
      scale: fingers.size === 1 ? 1 : now.spread / first.spread,
      rotation,
    };
    if (current) handlers.move(gesture);
    else handlers.start(gesture);
    current = gesture;
  };

  const lifted = (event: PointerEvent) => {
    if (fingers.delete(event.pointerId)) begin();
    if (fingers.size) return;
    removeEventListener('pointermove', moved);
    removeEventListener('pointerup', lifted);
    removeEventListener('pointercancel', lifted);
  };

  element.style.touchAction = 'none';
  element.addEventListener('pointerdown', (event) => {
    if (fingers.size === 2 || event.button > 0) return;
    fingers.set(event.pointerId, positionOf(event));
    begin();
    addEventListener('pointermove', moved);
    addEventListener('pointerup', lifted);
    addEventListener('pointercancel', lifted);
  });
}

const positionOf = ({ clientX, clientY }: PointerEvent): Position => ({ x: clientX, y: clientY });

/** The midpoint of the fingers, their distance, and the direction from the first finger to the second. */
function stance(fingers: Map<number, Position>) {
  const [a = { x: 0, y: 0 }, b = a] = fingers.values();
  const [width, height] = [b.x - a.x, b.y - a.y];
  return {
    x: a.x + width / 2,
    y: a.y + height / 2,
    spread: Math.max(Math.hypot(width, height), 1),
    angle: (Math.atan2(height, width) * 180) / Math.PI,
  };
}
