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
 * A search field with a button to give up the search. It reports what was typed once the user has paused; an
 * emptied field and the search key of the keyboard don't wait.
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
  /** Its spoken name, where the placeholder is none. */
  readonly label = input<string>();
  /** How long the user has to pause, in milliseconds. */
  readonly pause = input.required<number>();
  /** While the search runs. */
  readonly busy = input(false);
  /** What to search for. */
  readonly keyword = output<string>();
  readonly giveUp = output();

  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly zone = inject(NgZone);
  private timer?: ReturnType<typeof setTimeout>;
  /** Where the focus was before it came here. */
  private opener?: HTMLElement | null;

  /** Something was typed that has not been reported yet. */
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
    // What has opened the search may be out of reach until it has gone.
    setTimeout(() => document.activeElement === document.body && this.opener?.focus());
  }

  focus(): void {
    this.field().nativeElement.focus();
  }

  /** Whoever scrolls the results wants to see them, not the keyboard over them. */
  private readonly scrolled = ({ target }: TouchEvent) => {
    if (target !== this.field().nativeElement) this.hideKeyboard();
  };

  /** Escape ends the search, also from its results, and not the dialog that the search stands in. */
  private readonly pressed = (event: KeyboardEvent) => {
    const page = this.host.closest('[data-page]');
    if (event.key !== 'Escape' || event.isComposing || !page?.contains(event.target as Node)) return;
    event.stopPropagation();
    this.zone.run(() => this.giveUp.emit());
  };

  /** The keyboard of a phone goes with the focus, which stays near for readers. */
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
