import {
  Component,
  DestroyRef,
  type ElementRef,
  NgZone,
  ViewEncapsulation,
  afterNextRender,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import EmblaCarousel from 'embla-carousel';

/**
 * Slides that the finger turns, with a dot for each: every element inside is one, as wide as the host.
 * `loop` goes on with the first after the last, and `every` turns them by itself, unless the user asks for less motion.
 */
@Component({
  selector: 'cf-slides',
  template: `
    <div #window class="window">
      <div class="track"><ng-content /></div>
    </div>
    @if (slides().length > 1) {
      <div class="dots" aria-hidden="true">
        @for (slide of slides(); track slide) {
          <i [class.on]="$index === selected()"></i>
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

  protected readonly slides = signal<readonly HTMLElement[]>([]);
  protected readonly selected = signal(0);
  private readonly window = viewChild.required<ElementRef<HTMLElement>>('window');

  constructor() {
    const owner = inject(DestroyRef);
    const zone = inject(NgZone);
    // Outside the zone, so that the page is not checked for every frame of a turn.
    afterNextRender(() => zone.runOutsideAngular(() => this.start(owner)));
  }

  private start(owner: DestroyRef): void {
    const carousel = EmblaCarousel(this.window().nativeElement, { loop: this.loop() });
    const update = () => {
      this.slides.set(carousel.slideNodes());
      this.selected.set(carousel.selectedScrollSnap());
    };
    carousel.on('init', update).on('reInit', update).on('select', update);
    owner.onDestroy(() => carousel.destroy());
    if (!this.every() || matchMedia('(prefers-reduced-motion: reduce)').matches) return;

    let timer: ReturnType<typeof setInterval> | undefined;
    const stop = () => clearInterval(timer);
    // Slides on a covered page have no width, and are left alone.
    const go = () =>
      (timer = setInterval(() => carousel.rootNode().offsetWidth && carousel.scrollNext(), this.every()));
    carousel.on('pointerDown', stop).on('pointerUp', go).on('destroy', stop);
    go();
  }
}
