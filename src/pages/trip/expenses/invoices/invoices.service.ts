import { Injectable, inject } from '@angular/core';
import { C } from '@api/config';
import { ERR } from '@api/errors';
import { ModelRegistry } from '@api/model';
import { CityService } from '@app/services/city.service';
import { currentMember } from '@app/services/current-member';
import { type Staff } from '@models/staff/staff';
import { type AnyTripDetail, EInvoiceStatus, EPayType, ETripType, TripDetailInvoice } from '@models/trip';
import { type InvoiceDraft } from './invoice-draft';
import { subsidyName } from './invoice-rules';

/** A journey, hotel stay or allowance of a trip, with its invoices. */
export interface Claim {
  tripDetail: AnyTripDetail;
  /** For example, "住宿: 北京". */
  headline: string;
  /** Only the first page. */
  invoices: TripDetailInvoice[];
  currentStaff: Staff;
}

@Injectable({ providedIn: 'root' })
export class InvoicesService {
  private readonly cities = inject(CityService);

  /** After a change, pass `isChanged`, because the cached item still has the old amounts. */
  async claimOf(detailId: string, isChanged = false): Promise<Claim> {
    await C.$ready;
    const tripDetail = (await ModelRegistry.tripDetail.get(detailId)) as AnyTripDetail | null;
    if (!tripDetail) throw ERR.DATA_NOT_EXIST();
    const [invoices, headline, { staff }] = await Promise.all([
      tripDetail.getInvoices(),
      this.headlineOf(tripDetail),
      currentMember(),
      isChanged && tripDetail.reload(),
    ]);
    return { tripDetail, headline, invoices: invoices.filter((invoice) => !!invoice), currentStaff: staff };
  }

  async create({ tripDetail, currentStaff }: Claim, draft: InvoiceDraft): Promise<TripDetailInvoice> {
    const { totalMoney, type, invoiceDateTime, remark, picture } = draft;
    const pictureFileId = picture?.fileId;
    const entered = { totalMoney, type, invoiceDateTime, remark, pictureFileId, payType: EPayType.PERSONAL_PAY };
    return TripDetailInvoice.create({ tripDetailId: tripDetail.id, belongTo: currentStaff.id, ...entered }).save();
  }

  /** Also submits the invoice for another audit. */
  async change(invoice: TripDetailInvoice, changes: Partial<InvoiceDraft>): Promise<void> {
    const { classType: _, fees: __, picture, ...values } = changes;
    Object.assign(invoice, values, picture && { pictureFileId: picture.fileId });
    invoice.payType ||= EPayType.PERSONAL_PAY;
    // `$fields` are sent even if they look unchanged. The auditor may have changed them on the server.
    invoice.$fields = { ...invoice.$fields, status: EInvoiceStatus.WAIT_AUDIT, auditRemark: '' };
    await invoice.save();
  }

  private async headlineOf(detail: AnyTripDetail): Promise<string> {
    const nameOf = async (code?: string | null) => (await this.cities.fetchCityMap(code))?.name ?? '';
    if (detail.type === ETripType.SPECIAL_APPROVE) return '';
    if (detail.type === ETripType.HOTEL) return `住宿: ${await nameOf(detail.city)}`;
    if (detail.type === ETripType.SUBSIDY) return `补助: ${subsidyName(detail.budgetInfo, detail.subsidyTemplateId)}`;
    const [from, to] = await Promise.all([nameOf(detail.deptCity), nameOf(detail.arrivalCity)]);
    return `交通: ${from}-${to}`;
  }
}
