import { CheckMobile } from '@shared/checks';
import { latest } from '@shared/latest';
import { type Payer, type PayerChoice, type TripReasonChoice } from '../../budget/pages';
import { type BookingContact, type OrderOptions } from '../../core/booking-search';
import { ChosenTravellers } from '../../core/chosen-travellers';
import { type HostCallbacks } from '../../core/host-callbacks';
import { currentDocument, isContact } from '../../core/traveller';
import { isChineseName } from '../chinese-name';

type Host = Pick<
  HostCallbacks,
  'getCurrentUserInfo' | 'getUserInfo' | 'getExternalStaffId' | 'getTraveller' | 'getCostCenter'
>;

/** The data of a booking that isn't part of the search. */
export class TravelForm {
  readonly orderOptions: OrderOptions = {
    organizeType: '',
    organizeId: '',
    costCenterId: '',
    causeType: '',
    cause: '',
  };
  readonly contactsPeople: BookingContact = { name: '', mobile: '' };
  selectedObj?: Payer;
  reasonId: string[] = [];

  readonly people: ChosenTravellers;

  private readonly payerTurn = latest();

  constructor(private readonly host: Host) {
    this.people = new ChosenTravellers(host);
  }

  /** The user becomes the contact person, unless the fields are already filled in. */
  async suggestContact(): Promise<void> {
    const { name, mobile } = await this.host.getCurrentUserInfo();
    this.contactsPeople.name ||= name;
    this.contactsPeople.mobile ||= mobile;
  }

  /** The department or project stays chosen even if it has no cost centre or the request fails. */
  async setPayer({ data, type }: PayerChoice): Promise<void> {
    const { orderOptions } = this;
    this.selectedObj = data;
    Object.assign(orderOptions, { organizeId: data.id, organizeType: type });
    delete orderOptions.costCenterId;
    await this.payerTurn(
      () => this.host.getCostCenter(data.id),
      ([first]) => first && (orderOptions.costCenterId = first.id),
    );
  }

  setReason({ id, name, writeReason }: TripReasonChoice): void {
    this.reasonId = [id];
    Object.assign(this.orderOptions, { causeType: name, cause: writeReason });
  }

  /** The first mistake in the form, as a text for the user. */
  problem(): string | undefined {
    const { name, mobile } = this.contactsPeople;
    const { list } = this.people;
    if (!this.selectedObj) return '请选择部门/项目';
    if (!this.orderOptions.causeType) return '请选择事由';
    if (!list.length) return '请选择出差人或外部联系人';
    // External contacts may have no document yet, because the booking form asks for it.
    if (list.some((each) => !isContact(each) && !currentDocument(each)?.idNo)) return '请输入出差人证件号信息';
    if (!name) return '请填写联系人';
    if (!mobile) return '请填写联系人手机号';
    if (!isChineseName(name)) return '联系人姓名格式不正确';
    if (!CheckMobile(mobile)) return '请输入有效手机号';
    return undefined;
  }
}
