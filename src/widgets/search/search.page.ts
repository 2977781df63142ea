import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { searchPage } from '../pages';
import { type PersonLook, PeopleSearchComponent } from './people-search.component';
import { type FoundItem, foundText } from './search-options';

/** Every tap immediately changes the caller's array `targetIds`. */
@Component({
  imports: [PeopleSearchComponent],
  template: ` <people-search [options]="options" [chosen]="targetIds" [look]="look" (giveUp)="modal.close()" /> `,
  styles: ':host { --below: 50px; --mark: var(--cf-action) }',
})
export class SearchPage {
  protected readonly modal = inject(ModalRef);
  protected readonly options = {
    ...pageParams(searchPage).options,
    // Ignores the caller's `defaultId`: on this page, the user can remove everybody.
    defaultId: undefined,
  };
  protected readonly targetIds = this.options.targetIds ?? [];

  protected readonly look = (item: FoundItem): PersonLook => ({
    text: foundText(item),
    picture: this.options.showAvatar ? (item.staff ?? item) : undefined,
  });
}
