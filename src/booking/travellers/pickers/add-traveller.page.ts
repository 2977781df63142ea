/*
 * Lets the user choose members of staff. The picker changes the ids in `choice`, which starts with
 * those from the page parameters, and confirming closes the modal with the new ids.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { asList } from '@shared/as-record';
import { ConfigService } from '../../core/config.service';
import { addTravellerPage } from '../pages';
import { PeopleChoice } from './people-choice';
import { PeoplePickerComponent } from './people-picker.component';

@Component({
  selector: 'add-traveller-page',
  imports: [PeoplePickerComponent],
  template: `<people-picker heading="添加出差人" [choice]="choice" (confirmed)="modal.close($event)" />`,
})
export class AddTravellerPage {
  private readonly config = inject(ConfigService);

  protected readonly modal = inject<ModalRef<string[]>>(ModalRef);
  protected readonly choice = new PeopleChoice(
    {
      companyId: async () => (await this.config.getCurrentUserInfo()).companyId,
      list: this.config.getStaffList,
      // Leaves out the second argument that `PeopleChoice` passes, so the staff search gets
      // `pageNo`, `limit` and `val` but no company id.
      search: (search) => this.config.searchStaffList(search),
    },
    asList<string>(pageParams(addTravellerPage).staffsId),
  );
}
