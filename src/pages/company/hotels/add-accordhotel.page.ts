/*
 * Holds the form for one price and works on a new record or on `revisedata`. `save` checks the
 * input with `problemWith`, lets `FormChanges` pass on the values and hands them to
 * `AccordHotelsService`, while `del` destroys the record itself after a confirmation. Both finish
 * through `close`, which sets `isDone` so that leaving no longer asks the user.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ModalRef, Overlays, type PageHooks, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type AccordHotel } from '@models/company/accord-hotel';
import { FormChanges } from '@shared/form-changes';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { accordCitylistPage, addAccordhotelPage } from '../pages';
import { type AccordCity, AccordHotelsService } from './accord-hotels.service';
import { problemWith } from './price-check';

/** Adds, changes or deletes the negotiated price of one city. */
@Component({
  imports: [FormsModule, IonButton, IonButtons, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './add-accordhotel.page.html',
})
export class AddAccordhotelPage implements PageHooks {
  private readonly params = pageParams(addAccordhotelPage);
  private readonly modal = inject(ModalRef);
  private readonly overlays = inject(Overlays);
  private readonly agreements = inject(AccordHotelsService);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = new Tap();
  private readonly asking = new Tap();
  private readonly storing = new Tap({
    overlay: '提交中',
    outcome: { at: '协议酒店', open: () => this.close() },
  });
  private isDone = false;

  protected readonly revisedata = this.params.revisedata;
  protected city: AccordCity = { cityName: this.revisedata?.cityName ?? '', cityCode: this.revisedata?.cityCode ?? '' };
  /**
   * The decimals are cut off, so 350.5 is shown as "350". A missing or unreadable price becomes
   * "0", which `problemWith` reports as empty as long as it is unedited.
   */
  protected price = this.revisedata ? String(Math.trunc(Number(this.revisedata.accordPrice) || 0)) : '';
  /**
   * Whether the user has edited the price. An unedited price isn't sent, because the field shows it without decimals.
   */
  protected isTyped = false;
  private readonly changes = new FormChanges<{ city: AccordCity; accordPrice: number }>(
    this.revisedata && { city: this.city },
  );

  pageCanLeave(): boolean | Promise<boolean> {
    return this.isDone || confirmed(this.overlays, { title: '放弃操作？', no: '否', yes: '是' });
  }

  citySelect(): void {
    void this.choosing.open(async () => {
      const { data } = await this.overlays.modal(accordCitylistPage, { accordhotel: this.params.accordhotel }).closed;
      // If the selection is closed without a city, the previous one stays.
      if (data) this.city = { cityName: data.name, cityCode: data.id };
    });
  }

  save(): void {
    const complaint = problemWith(this.city.cityName, this.price, this.isTyped);
    if (complaint) return this.msgbox.log(complaint);
    // An unedited price is undefined here, because the shown "350" might stand for a stored 350.5
    // and would overwrite it.
    const form = { city: this.city, accordPrice: this.isTyped ? Number(this.price) : undefined };
    void this.storing.run(async () => {
      // Flattens the nested city, so `cityName`, `cityCode` and `accordPrice` end up side by side.
      // If `city` is undefined, the spread adds no keys. An undefined id creates a record.
      await this.changes.save(form, ({ city, ...price }) =>
        this.agreements.save(this.revisedata?.id, { ...city, ...price }),
      );
      await this.close();
    });
  }

  del(hotel: AccordHotel): void {
    void this.asking.run(async () => {
      if (!(await confirmed(this.overlays, { title: '确认删除', yes: '确认' }))) return;
      await this.storing.run(async () => {
        // The page closes only after the record is destroyed. If that fails, the form stays open.
        await hotel.destroy();
        await this.close();
      });
    });
  }

  private close(): Promise<boolean> {
    // Must be set before the modal closes, otherwise `pageCanLeave` would ask whether to discard
    // the input.
    this.isDone = true;
    return this.modal.close();
  }
}
