/*
 * Connects the people search to a page that keeps the chosen ids. The host covers the page but
 * lets taps through, and only the search itself takes them, so the lowest 64px stay usable. After
 * each change `update` emits the page's own array, and giving up the search emits `close`.
 */
import { Component, inject, input, output } from '@angular/core';
import { PhoneShell } from '@app/platform/phone-shell';
import { liesOverPage } from '@ui/lies-over-page';
import { PeopleSearchComponent } from './people-search.component';
import { type FoundItem, type SearchOptions } from './search-options';

interface Colleague extends FoundItem {
  mobile?: string | null;
}

/** A search for colleagues that covers the content of its page. Every tap changes the page's array `targetIds`. */
@Component({
  selector: 'app-search-bar',
  imports: [PeopleSearchComponent],
  template: `
    <people-search
      [options]="options()"
      [chosen]="targetIds()"
      [look]="look"
      (changed)="update.emit(targetIds())"
      (giveUp)="close.emit('close')"
    />
  `,
  styles: `
    :host {
      --below: 64px;

      position: absolute;
      z-index: 20;
      inset: 0;
      pointer-events: none;
    }
    :host.ios-shell {
      --search-lower: 10px;
    }
    people-search {
      pointer-events: auto;
    }
  `,
  host: { '[class.ios-shell]': "phone.os === 'iOS'" },
})
export class SearchListComponent<T extends Colleague = Colleague> {
  readonly options = input.required<SearchOptions<T>>();
  readonly targetIds = input.required<string[]>();
  /**
   * Emits the same array object each time, so a receiver that compares references sees no change.
   */
  readonly update = output<string[]>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- pages already bind `(close)`
  readonly close = output<'close'>();

  protected readonly phone = inject(PhoneShell);
  protected readonly look = (staff: T) => ({ text: staff.name, note: staff.mobile, picture: staff });

  constructor() {
    // Leaves by the same output as the search box, so the page needs one handler for both.
    liesOverPage(() => this.close.emit('close'));
  }
}
