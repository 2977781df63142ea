import {
  Component,
  DestroyRef,
  type ElementRef,
  NgZone,
  ViewEncapsulation,
  afterNextRender,
  effect,
  inject,
  input,
  model,
  signal,
  viewChild,
} from '@angular/core';
import { wantsLessMotion } from '@shared/motion';
import EmblaCarousel, { type EmblaCarouselType } from 'embla-carousel';

/**
 * Each element inside this carousel is a slide. With `every`, the slides change automatically, unless the user prefers
 * reduced motion. With the class `cards`, the dots are above the slides.
 */
@Component({
  selector: 'cf-slides',
  template: `
    <div #window class="window">
      <div class="track"><ng-content /></div>
    </div>
    @if (dots() && slides().length > 1) {
      <div class="dots" aria-hidden="true">
        @for (slide of slides(); track slide) {
          <i [class.on]="$index === index()"></i>
        }
      </div>
    }
  `,
  styleUrl: './slides.component.scss',
  encapsulation: ViewEncapsulation.None,
})
export class SlidesComponent {
  readonly loop = input(false);
  /** The time between two slides, in milliseconds. */
  readonly every = input<number>();
  /** The index of the visible slide. A new value from outside changes the slide without an animation. */
  readonly index = model(0);
  readonly dots = input(true);

  protected readonly slides = signal<readonly HTMLElement[]>([]);
  private readonly window = viewChild.required<ElementRef<HTMLElement>>('window');
  private carousel?: EmblaCarouselType;

  constructor() {
    const owner = inject(DestroyRef);
    const zone = inject(NgZone);
    // Outside Angular's zone, so the frames of an animation don't trigger change detection.
    afterNextRender(() => zone.runOutsideAngular(() => this.start(owner)));
    effect(() => {
      const index = this.index();
      if (this.carousel?.selectedScrollSnap() !== index) this.carousel?.scrollTo(index, true);
    });
  }

  private start(owner: DestroyRef): void {
    const carousel = EmblaCarousel(this.window().nativeElement, { loop: this.loop(), startIndex: this.index() });
    this.carousel = carousel;
    const follow = () => this.index.set(carousel.selectedScrollSnap());
    const measured = () => {
      this.slides.set(carousel.slideNodes());
      // Without a width, as in a modal before it appears, all slides have the same position, so keep the index.
      if (!carousel.rootNode().offsetWidth) return;
      carousel.scrollTo(this.index(), true);
      follow();
    };
    carousel.on('init', measured).on('reInit', measured).on('select', follow);
    owner.onDestroy(() => carousel.destroy());
    if (!this.every() || wantsLessMotion()) return;

    let timer: ReturnType<typeof setInterval> | undefined;
    const stop = () => clearInterval(timer);
    // Don't change slides that contain the focus, or slides on a covered page, which have no width.
    const mayTurn = (slides: HTMLElement) => slides.offsetWidth && !slides.matches(':focus-within');
    const go = () => (timer = setInterval(() => mayTurn(carousel.rootNode()) && carousel.scrollNext(), this.every()));
    carousel.on('pointerDown', stop).on('pointerUp', go).on('destroy', stop);
    go();
  }
}
