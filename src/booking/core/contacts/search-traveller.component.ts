import { type AfterViewInit, Component, output, viewChild } from '@angular/core';
import { SearchBoxComponent } from '@ui/search/search-box.component';

/** Replaces a picker's title bar while the user searches for a person. */
@Component({
  selector: 'search-traveller',
  imports: [SearchBoxComponent],
  template: `
    <search-box
      placeholder="请输入关键词或首字母"
      [pause]="debounceTime"
      (keyword)="searchValue.emit($event)"
      (giveUp)="cancel.emit(true)"
    />
  `,
  styles: ':host { display: block }',
})
export class SearchTravellerComponent implements AfterViewInit {
  /** Emits the whole text, even an empty one, when the user pauses typing. */
  readonly searchValue = output<string>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- no element here raises the browser's `cancel` event
  readonly cancel = output<true>();

  protected readonly debounceTime = 500;
  private readonly box = viewChild.required(SearchBoxComponent);

  ngAfterViewInit(): void {
    this.box().focus();
  }
}
