import { withMiddleDots } from '@shared/checks';
import { FormChanges } from '@shared/form-changes';
import { birthdayIn } from '@shared/id-card';
import { withTimeout } from '@shared/timeouts';
import { pick } from '@shared/pick';
import { ECertificateType, ECertificateTypeText } from '../../core/booking.enums';
import { type HostCallbacks } from '../../core/host-callbacks';
import {
  type BookingTraveller,
  type TravellerCertificate,
  type TravellerKey,
  currentDocument,
  storedTravellers,
} from '../../core/traveller';
import { RunningLoads } from '../running-loads';

type LatinName = 'lastName' | 'firstName';

export const isDeleted = '该人员已被删除';

/** Nothing is stored before `save`. */
export abstract class DocumentForm {
  userInfo: TravellerCertificate = {
    ...{ fullName: '', mobile: '', staffId: '', idNo: '', lastName: '', firstName: '', birthday: '' },
    certificateType: ECertificateType.ID,
  };
  /** Whether the person couldn't be loaded. Then nothing can be saved until `open` succeeds. */
  failed = false;
  /** Whether the person is still loading. The fields are hidden then, because the user's input would be overwritten. */
  isOpening = false;
  /** Whether somebody has deleted the person. */
  isGone = false;

  private stored: NonNullable<BookingTraveller['CertificatesObj']> = {};
  /** The name and mobile number that the host app has stored. */
  protected person = { fullName: '', mobile: '' };
  /** The document type that the user has just chosen, until the form has loaded the data for this type. */
  private comingType?: ECertificateType;
  /** The Latin names with the upper and lower case that the user typed. */
  private readonly typedNames: Partial<Record<LatinName, string>> = {};
  private readonly loads = new RunningLoads();

  /** `holder` is undefined if the person is new. */
  constructor(
    protected readonly host: HostCallbacks,
    private readonly holder?: TravellerKey,
  ) {
    this.userInfo.staffId = holder?.id ?? '';
  }

  /** The first mistake in the form, as a text for the user. */
  abstract problem(): string | undefined;

  get choseCardName(): string {
    return ECertificateTypeText[this.comingType ?? this.userInfo.certificateType] ?? '';
  }

  /** An identity card has no Latin names, and its number contains the birthday. */
  get isIdCard(): boolean {
    return this.userInfo.certificateType === ECertificateType.ID;
  }

  /** Loads the person and shows the document that was saved last, or an empty identity card. */
  async open(): Promise<void> {
    const { holder } = this;
    if (!holder) return;
    this.failed = false;
    this.isOpening = true;
    try {
      await this.loads.inTurn(async () => {
        const document = this.take(await withTimeout(storedTravellers([holder], this.host)));
        this.userInfo = { ...this.userInfo, ...document };
      });
    } catch (error) {
      console.error(error);
      this.failed = true;
    }
    this.isOpening = false;
  }

  /** Shows the stored document of this type, or an empty one. */
  async setType(certificateType: ECertificateType): Promise<void> {
    this.comingType = certificateType;
    await this.loads.inTurn(async () => this.switchTo(certificateType));
    if (this.comingType === certificateType) this.comingType = undefined;
  }

  /** Waits until the person and the chosen type of document have loaded. Returns false if that failed. */
  async isSettled(): Promise<boolean> {
    return (await this.loads.succeed()) && !this.failed;
  }

  /**
   * Document numbers and Latin names of one word become upper case, but not while the keyboard is still `composing` a
   * syllable.
   */
  type(field: LatinName | 'idNo', text: string, composing = false): void {
    const { userInfo, typedNames } = this;
    if (field === 'idNo') {
      userInfo.idNo = composing ? text : text.toUpperCase();
      return;
    }
    const typed = (typedNames[field] = retyped(typedNames[field] ?? '', userInfo[field] ?? '', text));
    if (composing) userInfo[field] = text;
    else userInfo[field] = /^[a-z]+$/i.test(typed) ? typed.toUpperCase() : typed;
  }

  tidy(): void {
    const { userInfo } = this;
    for (const field of ['fullName', 'mobile', 'idNo'] as const) userInfo[field] = (userInfo[field] ?? '').trim();
    userInfo.fullName = withMiddleDots(userInfo.fullName);
    for (const field of ['lastName', 'firstName'] as const) {
      const name = userInfo[field] ?? '';
      if (name !== name.trim()) this.type(field, name.trim());
    }
  }

  /**
   * Also sends an unchanged document, because bookings use the document that was saved last. Rejects if the host app
   * refuses the document.
   */
  async save(): Promise<TravellerCertificate> {
    if (this.holder) await this.mergeStoredValues(this.holder);
    const { userInfo } = this;
    const former = this.stored[userInfo.certificateType];
    if (this.isIdCard) {
      userInfo.birthday = userInfo.idNo === former?.idNo ? former.birthday : birthdayIn(userInfo.idNo);
    }
    await this.saveHolder(userInfo);
    if (this.isStored(userInfo.certificateType)) await this.host.updateTravellerInfo(userInfo);
    else await this.host.createTravellerInfo(userInfo);
    return userInfo;
  }

  /** Overridden by `ContactForm`, which can change the name and mobile number. */
  protected async saveHolder(_document: TravellerCertificate): Promise<void> {}

  /** Stores the loaded person in this form. Returns the document that was saved last. */
  private take([traveller]: BookingTraveller[]): TravellerCertificate {
    this.isGone = !traveller;
    if (!traveller) throw new Error(isDeleted);
    const document = currentDocument(traveller)!;
    this.stored = traveller.CertificatesObj!;
    this.person = pick(document, 'fullName', 'mobile');
    return document;
  }

  /**
   * Saving replaces the whole document in the host app. So the fields that the user hasn't changed get the latest
   * stored values first.
   */
  private async mergeStoredValues(holder: TravellerKey): Promise<void> {
    const { userInfo, stored, person } = this;
    const type = userInfo.certificateType;
    const changes = new FormChanges<TravellerCertificate>({ ...stored[type], ...person }).in(userInfo);
    this.take(await storedTravellers([holder], this.host));
    this.userInfo = { ...userInfo, ...this.stored[type], ...this.person, ...changes };
  }

  /** The name and mobile number stay as the user typed them. */
  private switchTo(certificateType: ECertificateType): void {
    const person = pick(this.userInfo, 'staffId', 'fullName', 'mobile');
    if (this.isStored(certificateType)) {
      this.userInfo = { ...this.stored[certificateType]!, ...person };
    } else if (this.holder) {
      // The number and the id belong to the old document, so they are left out.
      const { lastName, firstName, birthday } = this.userInfo;
      this.userInfo = { ...person, lastName, firstName, birthday, certificateType, idNo: '' };
    } else this.userInfo.certificateType = certificateType;
  }

  /** For a person without documents, the form shows an empty identity card, which isn't stored. */
  private isStored(type: ECertificateType): boolean {
    return !!this.stored[type]?.idNo;
  }
}

/**
 * The field may show in capitals (`shown`) what the user `typed` in small letters. Returns the field's new `text`, with
 * the typed case for unchanged letters.
 */
function retyped(typed: string, shown: string, text: string): string {
  if (typed.toUpperCase() !== shown.toUpperCase()) return text;
  const most = Math.min(shown.length, text.length);
  let start = 0;
  while (start < most && shown[start] === text[start]) start++;
  let end = 0;
  while (end < most - start && shown.at(-1 - end) === text.at(-1 - end)) end++;
  return typed.slice(0, start) + text.slice(start, text.length - end) + typed.slice(typed.length - end);
}
