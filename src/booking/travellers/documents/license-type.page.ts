/*
 * Fills in what `DocumentPage` leaves open, for a document of a member of staff. Loading, choosing
 * a type, asking and saving all run in the base class, on the `StaffForm` created here.
 */
import { Component, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { bookingKinds } from '@shared/booking-kinds';
import { ConfigService } from '../../core/config.service';
import { licenseTypePage } from '../pages';
import { DocumentPage, documentPageImports } from './document-page';
import { StaffForm } from './staff-form';

/** The form for a document of a member of staff. */
@Component({
  imports: [documentPageImports],
  templateUrl: './document-page.html',
  styleUrl: './document-page.scss',
})
export class LicenseTypePage extends DocumentPage {
  /**
   * Has to stay above the other fields, because their initial values read it and fields are set in
   * this order.
   */
  private readonly params = pageParams(licenseTypePage);

  protected readonly form = new StaffForm(inject(ConfigService), this.params.staffId);
  protected readonly heading = '出差人信息';
  protected readonly question = `请确认${this.params.type ? bookingKinds[this.params.type].traveller : ''}信息`;
  protected readonly editsHolder = false;
  protected override readonly wantedType = this.params.certificateType;
}
