/*
 * Lets the user choose external contacts, and create, change or delete them on the way. The ticked
 * ids live in `choice`, which starts with those from the page parameters and is shared with the
 * picker component. What the modals for creating and editing return is applied to `choice` first,
 * and then the list is loaded again. Confirming closes this modal with the ids as its result.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, Overlays, pageParams } from '@app/navigation';
import { asList } from '@shared/as-record';
import { bookingTap } from '../../core/booking-tap';
import { ConfigService } from '../../core/config.service';
import { MsgboxService } from '../../core/msgbox.service';
import { addExternalTravellerPage, createExternalTravellerPage, editExternalTravellerPage } from '../pages';
import { PeopleChoice, tooMany } from './people-choice';
import { PeoplePickerComponent } from './people-picker.component';

/** The user can also create, change and delete external contacts here. */
@Component({
  selector: 'add-external-traveller-page',
  imports: [PeoplePickerComponent],
  template: `
    <people-picker
      heading="外部联系人"
      detailed
      [choice]="choice"
      (opened)="toEdit($event)"
      (confirmed)="confirm($event)"
    >
      @if (!choice.search) {
        <div class="cf-card">
          <button type="button" class="cf-button quiet wide" (click)="toCreate()">
            <i class="icon-add"></i>添加外部联系人
          </button>
        </div>
      }
    </people-picker>
  `,
})
export class AddExternalTravellerPage {
  private readonly modal = inject<ModalRef<string[]>>(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly config = inject(ConfigService);
  private readonly msgbox = inject(MsgboxService);
  private readonly opening = bookingTap();

  protected readonly choice = new PeopleChoice(
    {
      // Runs when the id is first needed. `PeopleChoice` keeps the answer, so further pages and
      // `toCreate` reuse it.
      companyId: async () => (await this.config.getCurrentUserInfo()).companyId,
      list: this.config.getExternalStaffList,
      search: this.config.searchExternalStaffList,
    },
    asList<string>(pageParams(addExternalTravellerPage).staffsId),
  );

  confirm(ids: string[]): void {
    void this.modal.close(ids, 'add-external-traveller');
  }

  /**
   * Ticks the saved contact. `has` is asked first because `updateSelected` toggles, so it would
   * untick a contact that is already chosen. With nine people selected it returns false, and the
   * contact exists but stays unticked.
   */
  toCreate(): void {
    void this.opening.open(async () => {
      const companyId = await this.choice.companyId();
      const { data } = await this.overlays.modal(createExternalTravellerPage, { companyId }).closed;
      if (data && !this.choice.has(data.staffId) && !this.choice.updateSelected({ id: data.staffId })) alert(tooMany);
      // Even without a result, the host app may have created the contact and refused only the document.
      void this.choice.reloadList();
    });
  }

  /**
   * The list is loaded again even without a result, because the user may have edited the contact
   * from that page and then just closed it.
   */
  toEdit(id: string): void {
    void this.opening.open(async () => {
      const { data, role: deleted } = await this.overlays.modal(editExternalTravellerPage, { id }).closed;
      if (data?.msg === 'ok') this.msgbox.log('删除成功');
      if (data && deleted) this.choice.untick(deleted);
      void this.choice.reloadList();
    });
  }
}
