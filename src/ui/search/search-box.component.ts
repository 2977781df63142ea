import {
  Component,
  ElementRef,
  NgZone,
  type OnDestroy,
  type OnInit,
  inject,
  input,
  model,
  output,
  viewChild,
} from '@angular/core';
import { activeControl, usesKeys } from '@app/navigation';

/**
 * Emits the typed text after a pause in typing, or immediately if the user clears the field or presses the search key.
 */
@Component({
  selector: 'search-box',
  template: `
    <label class="cf-well">
      <i [class]="busy() || pending ? 'turning' : 'icon-search'"></i>
      <input
        #field
        type="search"
        enterkeyhint="search"
        autocomplete="off"
        [attr.aria-label]="label() || placeholder() || '搜索'"
        [placeholder]="placeholder() || ''"
        [value]="text()"
        (input)="typed(field.value)"
        (keydown.enter)="report(); hideKeyboard()"
      />
      @if (text()) {
        <button type="button" class="cf-icon-button" aria-label="清除" (click)="typed(''); field.focus()">
          <i class="icon-shut"></i>
        </button>
      }
    </label>
    <button type="button" class="cancel" data-way-back (click)="giveUp.emit()">取消</button>
  `,
  styleUrl: './search-box.component.scss',
  host: { tabindex: '-1' },
})
export class SearchBoxComponent implements OnInit, OnDestroy {
  readonly text = model('');
  readonly placeholder = input<string>();
  /** Screen readers read this label, or else the placeholder. */
  readonly label = input<string>();
  /** The pause in typing, in milliseconds. */
  readonly pause = input.required<number>();
  readonly busy = input(false);
  readonly keyword = output<string>();
  readonly giveUp = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private timer?: ReturnType<typeof setTimeout>;
  /** The element that had the focus before the search was opened. */
  private opener?: HTMLElement | null;

  /** Whether the typed text still has to be emitted. */
  get pending(): boolean {
    return this.timer !== undefined;
  }

  ngOnInit(): void {
    this.opener = activeControl();
    this.zone.runOutsideAngular(() => {
      addEventListener('touchmove', this.scrolled, { passive: true });
      addEventListener('keydown', this.pressed, true);
    });
  }

  ngOnDestroy(): void {
    clearTimeout(this.timer);
    removeEventListener('touchmove', this.scrolled);
    removeEventListener('keydown', this.pressed, true);
    // Wait, because the element that opened the search can only take the focus after the search has disappeared.
    setTimeout(() => document.activeElement === document.body && this.opener?.focus());
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  /** Hides the keyboard when the user scrolls, because it would cover the results. */
  private readonly scrolled = ({ target }: TouchEvent) => {
    if (target !== this.field().nativeElement) this.hideKeyboard();
  };

  /** Escape closes only the search, not the dialog around it. The focus may also be in the results. */
  private readonly pressed = (event: KeyboardEvent) => {
    const page = this.host.closest('[data-page]');
    if (event.key !== 'Escape' || event.isComposing || !page?.contains(event.target as Node)) return;
    event.stopPropagation();
    this.zone.run(() => this.giveUp.emit());
  };

  /**
   * Moves the focus from the input to this component. The phone then hides its keyboard, and screen readers keep their
   * position.
   */
  protected hideKeyboard(): void {
    if (!usesKeys && this.host.contains(document.activeElement)) this.host.focus({ preventScroll: true });
  }

  protected typed(text: string): void {
    this.text.set(text);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.report(), this.pause());
    if (!text) this.report();
  }

  protected report(): void {
    if (!this.pending) return;
    clearTimeout(this.timer);
    this.timer = undefined;
    this.keyword.emit(this.text());
  }
}
