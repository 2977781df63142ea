import {
  Component,
  type ElementRef,
  NgZone,
  type OnDestroy,
  afterNextRender,
  afterRenderEffect,
  computed,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';

/** Milliseconds without scrolling after which the wheel has stopped. */
const REST = 120;

@Component({
  selector: 'date-wheel',
  template: `
    <div
      #list
      role="spinbutton"
      tabindex="0"
      [attr.aria-label]="unit()"
      [attr.aria-valuenow]="value()"
      [attr.aria-valuetext]="value() + unit()"
      (keydown.arrowUp)="step($event, -1)"
      (keydown.arrowDown)="step($event, 1)"
    >
      @for (number of numbers(); track number) {
        <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- the wheel has the keys -->
        <span [class.chosen]="number === value()" (click)="turned.emit(number)">
          {{ number.toString().padStart(2, '0') }}<small>{{ unit() }}</small>
        </span>
      }
    </div>
  `,
  styleUrl: './wheel.component.scss',
})
export class WheelComponent implements OnDestroy {
  readonly numbers = input.required<readonly number[]>();
  readonly value = input.required<number>();
  /** 年, 月, 日, 时 or 分. */
  readonly unit = input.required<string>();
  readonly turned = output<number>();

  /**
   * The index of the chosen number. The wheel scrolls only if this index changes, so it doesn't move under the user's
   * finger when a new month replaces the days in `numbers`.
   */
  private readonly position = computed(() => this.numbers().indexOf(this.value()));
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');
  private readonly zone = inject(NgZone);
  private rest?: ReturnType<typeof setTimeout>;
  private sight?: ResizeObserver;

  constructor() {
    afterRenderEffect(() => this.showValue());
    afterNextRender(() => {
      const list = this.list().nativeElement;
      this.sight = new ResizeObserver(() => this.showValue());
      this.sight.observe(list);
      this.zone.runOutsideAngular(() =>
        list.addEventListener('scroll', () => {
          clearTimeout(this.rest);
          this.rest = setTimeout(() => this.zone.run(() => this.settle()), REST);
        }),
      );
    });
  }

  ngOnDestroy(): void {
    clearTimeout(this.rest);
    this.sight?.disconnect();
  }

  /** Chooses the number in the middle, even if the wheel is still turning. */
  settle(): void {
    const number = this.numbers()[this.middle];
    if (number !== undefined && number !== this.value()) this.turned.emit(number);
  }

  protected step(event: Event, by: number): void {
    event.preventDefault();
    const next = this.numbers()[this.position() + by];
    if (next !== undefined) this.turned.emit(next);
  }

  private get line(): number {
    return this.list().nativeElement.querySelector('span')?.getBoundingClientRect().height || 40;
  }

  private get middle(): number {
    return Math.round(this.list().nativeElement.scrollTop / this.line);
  }

  private showValue(): void {
    if (this.position() !== this.middle) this.list().nativeElement.scrollTop = this.position() * this.line;
  }
}
