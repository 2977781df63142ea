import { type AfterViewInit, Component, output, viewChild } from '@angular/core';
import { SearchBoxComponent } from '@ui/search/search-box.component';

/** Stands in place of a picker's title bar while the user looks for somebody. */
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
  /** The whole text once the user has paused, also when it is empty. */
  readonly searchValue = output<string>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- nothing inside raises the browser's event of that name
  readonly cancel = output<true>();

  protected readonly debounceTime = 500;
  private readonly box = viewChild.required(SearchBoxComponent);

  ngAfterViewInit(): void {
    this.box().focus();
  }
}
