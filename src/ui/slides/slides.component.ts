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
 * Slides that the finger turns, with a dot for each: every element inside is one, as wide as the host.
 * `loop` goes on with the first after the last, and `every` turns them by itself, unless the user asks for less motion.
 * With the class `cards` the dots stand above the slides, in colours for the page's own ground.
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
  /** In milliseconds. */
  readonly every = input<number>();
  /** The slide on screen. Another one that is given here is shown at once. */
  readonly index = model(0);
  readonly dots = input(true);

  protected readonly slides = signal<readonly HTMLElement[]>([]);
  private readonly window = viewChild.required<ElementRef<HTMLElement>>('window');
  private carousel?: EmblaCarouselType;

  constructor() {
    const owner = inject(DestroyRef);
    const zone = inject(NgZone);
    // Outside the zone, so that the page is not checked for every frame of a turn.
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
      // Without a width, as in a modal that has yet to appear, all slides lie at one place: the index waits.
      if (!carousel.rootNode().offsetWidth) return;
      carousel.scrollTo(this.index(), true);
      follow();
    };
    carousel.on('init', measured).on('reInit', measured).on('select', follow);
    owner.onDestroy(() => carousel.destroy());
    if (!this.every() || wantsLessMotion()) return;

    let timer: ReturnType<typeof setInterval> | undefined;
    const stop = () => clearInterval(timer);
    // Slides on a covered page have no width, and are left alone, as are those on which somebody stands by keys.
    const mayTurn = (slides: HTMLElement) => slides.offsetWidth && !slides.matches(':focus-within');
    const go = () => (timer = setInterval(() => mayTurn(carousel.rootNode()) && carousel.scrollNext(), this.every()));
    carousel.on('pointerDown', stop).on('pointerUp', go).on('destroy', stop);
    go();
  }
}
