import { type Animation, type Gesture, createGesture, getTimeGivenProgression } from '@ionic/core/components';

/** The gesture of a finger that moves the top page aside, to go back. */
export class Drag {
  /** Resolves when the finger is lifted: true if the page was moved far enough to go back. */
  readonly released: Promise<boolean>;
  outcome?: boolean;
  private settle!: (far: boolean) => void;
  private animation?: Animation;
  private progress = 0;
  private duration = 0;

  constructor() {
    this.released = new Promise((resolve) => (this.settle = resolve));
  }

  /** From now on, the finger controls this transition. */
  lead(animation: Animation): void {
    this.animation = animation;
    if (this.outcome === undefined) animation.progressStep(this.progress);
    else this.finish();
  }

  move(progress: number): void {
    this.progress = progress;
    this.animation?.progressStep(progress);
  }

  release(far: boolean, duration: number): void {
    this.outcome = far;
    this.duration = duration;
    this.settle(far);
    this.finish();
  }

  /** Plays the transition from the position of the finger to its end, or back to its beginning. */
  private finish(): void {
    const { animation, outcome: far, duration } = this;
    const progress = Math.min(Math.max(this.progress, 0.01), 0.9999);
    if (far) {
      const [at] = getTimeGivenProgression([0, 0], [0.32, 0.72], [0, 1], [1, 1], progress);
      animation?.progressEnd(1, at - 0.001, duration);
    } else {
      // A transition that is played backwards needs the reversed easing.
      const [at] = getTimeGivenProgression([0, 0], [1, 0], [0.68, 0.28], [1, 1], progress);
      animation?.easing('cubic-bezier(1, 0, 0.68, 0.28)').progressEnd(0, at + 0.001, duration);
    }
  }
}

const edge = 50;

/** Calls `onSwipe` when a finger moves right from the left edge of the element. */
export function watchSwipeBack(el: HTMLElement, mayStart: () => boolean, onSwipe: (drag: Drag) => void): Gesture {
  let drag: Drag | undefined;
  const gesture = createGesture({
    el,
    gestureName: 'goback-swipe',
    gesturePriority: 101,
    threshold: 10,
    canStart: ({ startX }) => startX - el.getBoundingClientRect().left <= edge && mayStart(),
    onStart: () => onSwipe((drag = new Drag())),
    onMove: ({ deltaX }) => drag?.move(deltaX / el.clientWidth),
    onEnd: ({ deltaX, velocityX }) => {
      const far = velocityX >= 0 && (velocityX > 0.2 || deltaX > el.clientWidth / 2);
      const rest = far ? el.clientWidth - deltaX : deltaX;
      drag?.release(far, rest > 5 ? Math.min(rest / Math.abs(velocityX), 540) : 0);
      drag = undefined;
    },
  });
  gesture.enable(true);
  return gesture;
}
