import { birthdayIn } from '@shared/id-card';
import { pick } from '@shared/pick';
import { ECertificateType, ECertificateTypeText } from '../../core/booking.enums';
import { type HostCallbacks } from '../../core/host-callbacks';
import { type BookingTraveller, type TravellerCertificate, currentDocument } from '../../core/traveller';
import { RunningLoads } from '../running-loads';

type Host = Pick<HostCallbacks, 'getTraveller' | 'createTravellerInfo' | 'updateTravellerInfo'>;

/** What a document repeats of the person who holds it. */
export type Holder = Pick<TravellerCertificate, 'fullName' | 'mobile'>;

/** One document of a person while it is chosen, filled in and saved. Nothing outside changes before `save`. */
export abstract class DocumentForm {
  userInfo: TravellerCertificate = {
    ...{ fullName: '', mobile: '', staffId: '', idNo: '', lastName: '', firstName: '', birthday: '' },
    certificateType: ECertificateType.ID,
  };
  /** The person's documents could not be read. Nothing can be saved until `open` has succeeded. */
  failed = false;

  protected stored: NonNullable<BookingTraveller['CertificatesObj']> = {};
  /** The type that the user has chosen, while the record is still of another. */
  private comingType?: ECertificateType;
  private readonly loads = new RunningLoads();

  /** `holderId` is missing for somebody whom the host does not know yet. */
  constructor(
    protected readonly host: Host,
    protected readonly holderId: string | undefined,
  ) {}

  /** The first thing that keeps the record from being saved. */
  abstract problem(): string | undefined;
  protected abstract holderOf(id: string): Promise<Holder | undefined>;

  get choseCardName(): string {
    return ECertificateTypeText[this.comingType ?? this.userInfo.certificateType] ?? '';
  }

  /** An identity card has no names in Latin letters, and the day of birth is in its number. */
  get isIdCard(): boolean {
    return this.userInfo.certificateType === ECertificateType.ID;
  }

  /** Shows the document that was saved last, or an identity card to fill in. */
  async open(): Promise<void> {
    const { holderId } = this;
    if (!holderId) return;
    this.failed = false;
    try {
      await this.loads.inTurn(async () => {
        const traveller = await this.host.getTraveller(holderId);
        this.stored = traveller.CertificatesObj ?? {};
        const latest = currentDocument(traveller);
        if (latest) this.edit(latest);
        else Object.assign(this.userInfo, await this.holderOf(holderId), { staffId: holderId });
      });
    } catch (error) {
      console.error(error);
      this.failed = true;
    }
  }

  /** Shows the stored document of a type, or begins one. After a failure the form is as it was. */
  async setType(certificateType: ECertificateType): Promise<void> {
    this.comingType = certificateType;
    try {
      await this.loads.inTurn(() => this.switchTo(certificateType));
    } finally {
      if (this.comingType === certificateType) this.comingType = undefined;
    }
  }

  /** Waits for the opening and for changes of type. False when what it waited for has failed. */
  async isSettled(): Promise<boolean> {
    return (await this.loads.succeed()) && !this.failed;
  }

  /** A name with a blank or another sign in it stays as it was typed. */
  toUppercase(): void {
    const { userInfo } = this;
    for (const field of ['lastName', 'firstName'] as const) {
      if (/^[a-z]+$/i.test(userInfo[field] ?? '')) userInfo[field] = userInfo[field]?.toUpperCase();
    }
    userInfo.idNo = userInfo.idNo.toUpperCase();
  }

  /** Also an unchanged document is sent: that makes it the one which bookings use. Rejects when it is refused. */
  async save(): Promise<TravellerCertificate> {
    const { userInfo } = this;
    if (this.stored[userInfo.certificateType]) await this.update(userInfo);
    else await this.create(userInfo);
    return userInfo;
  }

  protected edit(stored: TravellerCertificate): void {
    this.userInfo = { ...stored };
  }

  protected async update(document: TravellerCertificate): Promise<void> {
    await this.host.updateTravellerInfo(document);
  }

  protected async create(document: TravellerCertificate): Promise<void> {
    if (document.certificateType === ECertificateType.ID) document.birthday = birthdayIn(document.idNo);
    await this.host.createTravellerInfo(document);
  }

  private async switchTo(certificateType: ECertificateType): Promise<void> {
    const { holderId: staffId } = this;
    const stored = this.stored[certificateType];
    if (stored) return this.edit(stored);
    if (!staffId) return void (this.userInfo.certificateType = certificateType);

    const holder = await this.holderOf(staffId);
    // What describes the person carries over; the number and the host's id belong to the former document.
    const person = pick(this.userInfo, 'fullName', 'mobile', 'lastName', 'firstName', 'birthday');
    this.userInfo = { ...person, ...holder, staffId, certificateType, idNo: '' };
  }
}
