import { withMiddleDots } from '@shared/checks';
import { FormChanges } from '@shared/form-changes';
import { birthdayIn } from '@shared/id-card';
import { inTime } from '@shared/patience';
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

/** What the user reads whose person was deleted meanwhile. */
export const isDeleted = '该人员已被删除';

/** One document of a person while it is chosen, filled in and saved. Nothing outside changes before `save`. */
export abstract class DocumentForm {
  userInfo: TravellerCertificate = {
    ...{ fullName: '', mobile: '', staffId: '', idNo: '', lastName: '', firstName: '', birthday: '' },
    certificateType: ECertificateType.ID,
  };
  /** The person and their documents could not be read. Nothing can be saved until `open` has succeeded. */
  failed = false;
  /** The person is being read. What was typed now would be lost. */
  isOpening = false;
  /** Somebody has deleted the person meanwhile. */
  isGone = false;

  private stored: NonNullable<BookingTraveller['CertificatesObj']> = {};
  /** Name and number as the host has them. */
  protected person = { fullName: '', mobile: '' };
  /** The type that the user has chosen, while the record is still of another. */
  private comingType?: ECertificateType;
  /** The letters of the names as the user typed them. */
  private readonly typedNames: Partial<Record<LatinName, string>> = {};
  private readonly loads = new RunningLoads();

  /** `holder` is missing for somebody whom the host does not know yet. */
  constructor(
    protected readonly host: HostCallbacks,
    private readonly holder?: TravellerKey,
  ) {
    this.userInfo.staffId = holder?.id ?? '';
  }

  /** The first thing that keeps the record from being saved. */
  abstract problem(): string | undefined;

  get choseCardName(): string {
    return ECertificateTypeText[this.comingType ?? this.userInfo.certificateType] ?? '';
  }

  /** An identity card has no names in Latin letters, and the day of birth is in its number. */
  get isIdCard(): boolean {
    return this.userInfo.certificateType === ECertificateType.ID;
  }

  /** Shows the document that was saved last, or an identity card to fill in. */
  async open(): Promise<void> {
    const { holder } = this;
    if (!holder) return;
    this.failed = false;
    this.isOpening = true;
    try {
      await this.loads.inTurn(async () => {
        const document = this.take(await inTime(storedTravellers([holder], this.host)));
        this.userInfo = { ...this.userInfo, ...document };
      });
    } catch (error) {
      console.error(error);
      this.failed = true;
    }
    this.isOpening = false;
  }

  /** Shows the stored document of a type, or begins one. */
  async setType(certificateType: ECertificateType): Promise<void> {
    this.comingType = certificateType;
    await this.loads.inTurn(async () => this.switchTo(certificateType));
    if (this.comingType === certificateType) this.comingType = undefined;
  }

  /** Waits for the opening and for changes of type. False when what it waited for has failed. */
  async isSettled(): Promise<boolean> {
    return (await this.loads.succeed()) && !this.failed;
  }

  /**
   * Takes the text of a field. Numbers are written in capitals, and Latin names of one word: with a blank or another
   * sign in it, a name stays as it was typed. Nothing changes under a keyboard that is still `composing`.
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

  /** Blanks around what was typed don't count. */
  tidy(): void {
    const { userInfo } = this;
    for (const field of ['fullName', 'mobile', 'idNo'] as const) userInfo[field] = (userInfo[field] ?? '').trim();
    userInfo.fullName = withMiddleDots(userInfo.fullName);
    for (const field of ['lastName', 'firstName'] as const) {
      const name = userInfo[field] ?? '';
      if (name !== name.trim()) this.type(field, name.trim());
    }
  }

  /** Also an unchanged document is sent: that makes it the one which bookings use. Rejects when it is refused. */
  async save(): Promise<TravellerCertificate> {
    if (this.holder) await this.catchUp(this.holder);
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

  /** For somebody whose name and number can be changed here. */
  protected async saveHolder(_document: TravellerCertificate): Promise<void> {}

  /** Gives the document that was saved last. */
  private take([traveller]: BookingTraveller[]): TravellerCertificate {
    this.isGone = !traveller;
    if (!traveller) throw new Error(isDeleted);
    const document = currentDocument(traveller)!;
    this.stored = traveller.CertificatesObj!;
    this.person = pick(document, 'fullName', 'mobile');
    return document;
  }

  /** The host takes whole documents. Where the user has changed nothing, it gets what others have saved meanwhile. */
  private async catchUp(holder: TravellerKey): Promise<void> {
    const { userInfo, stored, person } = this;
    const type = userInfo.certificateType;
    const changes = new FormChanges<TravellerCertificate>({ ...stored[type], ...person }).in(userInfo);
    this.take(await storedTravellers([holder], this.host));
    this.userInfo = { ...userInfo, ...this.stored[type], ...this.person, ...changes };
  }

  /** Name and number belong to the person, and stay as they were typed. */
  private switchTo(certificateType: ECertificateType): void {
    const person = pick(this.userInfo, 'staffId', 'fullName', 'mobile');
    if (this.isStored(certificateType)) {
      this.userInfo = { ...this.stored[certificateType]!, ...person };
    } else if (this.holder) {
      // The number and the host's id belong to the former document.
      const { lastName, firstName, birthday } = this.userInfo;
      this.userInfo = { ...person, lastName, firstName, birthday, certificateType, idNo: '' };
    } else this.userInfo.certificateType = certificateType;
  }

  /** Somebody without a document has an empty one. */
  private isStored(type: ECertificateType): boolean {
    return !!this.stored[type]?.idNo;
  }
}

/** `text` is what the user has made of `shown`: what they left alone keeps the letters in which it was `typed`. */
function retyped(typed: string, shown: string, text: string): string {
  if (typed.toUpperCase() !== shown.toUpperCase()) return text;
  const most = Math.min(shown.length, text.length);
  let start = 0;
  while (start < most && shown[start] === text[start]) start++;
  let end = 0;
  while (end < most - start && shown.at(-1 - end) === text.at(-1 - end)) end++;
  return typed.slice(0, start) + text.slice(start, text.length - end) + typed.slice(typed.length - end);
}
