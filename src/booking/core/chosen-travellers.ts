import { latest } from '@shared/latest';
import { inTime } from '@shared/patience';
import { type ITravelerTypeType } from './booking.enums';
import {
  type BookingTraveller,
  type TravellerCertificate,
  type TravellerKey,
  type TravellerSource,
  currentDocument,
  isContact,
  storedTravellers,
} from './traveller';

/**
 * Who travels on a booking. Rows, forms and orders all read them here, as the host has them stored: a page reloads them
 * whenever it is shown, and after each modal in which they can be changed, however that was closed.
 */
export class ChosenTravellers {
  /** The keys of the travellers in the list, or of the choice that is being read. */
  private keys: TravellerKey[];
  private reading?: Promise<void>;
  private readonly turn = latest();

  /** It changes in one piece, so that a booking is never for others than those on the screen. */
  constructor(
    private readonly source: TravellerSource,
    public list: readonly BookingTraveller[] = [],
  ) {
    this.keys = list.map(keyOf);
  }

  idsOf(kind: ITravelerTypeType): string[] {
    return this.keys.filter(({ itravelerType }) => itravelerType === kind).map(({ id }) => id);
  }

  get staffIds(): string[] {
    return this.keys.filter((key) => !isContact(key)).map(({ id }) => id);
  }

  /** Replaces the travellers of one kind. When they can't be read, the choice is as it was before. */
  choose(kind: ITravelerTypeType, ids: readonly string[]): Promise<void> {
    const others = this.keys.filter(({ itravelerType }) => itravelerType !== kind);
    const chosen = ids.filter(Boolean).map((id) => ({ id, itravelerType: kind }));
    this.keys = [...others, ...chosen].sort((a, b) => (a.itravelerType ?? 0) - (b.itravelerType ?? 0));
    return this.reload();
  }

  remove(traveller: BookingTraveller): void {
    const { id } = keyOf(traveller);
    this.list = this.list.filter((each) => each !== traveller);
    this.keys = this.keys.filter((key) => key.id !== id);
  }

  /** Resolves once the list is what is stored. After a failure all stay as they were. */
  reload(): Promise<void> {
    return (this.reading = this.read());
  }

  /** For a page that is shown: `upToDate` will tell of a failure. */
  refresh(): void {
    this.reload().catch(console.error);
  }

  /**
   * For an order. It reads them once more, as others may have changed them, and so may a save that was slow. Rejects
   * when that can't be had. Gives what the user has to see first: that somebody on the screen has gone, or, where that
   * shows documents, travels on another one.
   */
  async upToDate({ showsDocuments = false } = {}): Promise<string | undefined> {
    const shown = documentsOf(this.list);
    await this.reload();
    const gone = shown.filter((seen) => !this.keys.some(({ id }) => id === seen.staffId));
    if (gone.length) return `${namesIn(gone)}已离开公司或被删除，请确认出差人信息`;
    const isShown = ({ staffId, certificateType, idNo }: TravellerCertificate) =>
      shown.some((seen) => seen.staffId === staffId && seen.certificateType === certificateType && seen.idNo === idNo);
    const changed = documentsOf(this.list).filter((document) => !isShown(document));
    if (!showsDocuments || !changed.length) return undefined;
    return `${namesIn(changed)}的证件已变更，请核对后重新提交`;
  }

  /** Leaves only these members of staff in the booking. Gives whether all are still there. */
  keep(staffIds: readonly string[]): boolean {
    const others = this.list.filter((each) => !isContact(each) && !staffIds.includes(keyOf(each).id));
    for (const each of others) this.remove(each);
    return !others.length;
  }

  private async read(): Promise<void> {
    let isNewest: boolean;
    try {
      isNewest = await this.turn(
        () => inTime(storedTravellers(this.keys, this.source)),
        (travellers) => {
          // Somebody may have been removed meanwhile.
          this.list = travellers.filter((each) => this.keys.some(({ id }) => id === keyOf(each).id));
          this.keys = this.list.map(keyOf);
        },
      );
    } catch (error) {
      this.keys = this.list.map(keyOf);
      throw error;
    }
    if (!isNewest) await this.reading;
  }
}

const documentsOf = (travellers: readonly BookingTraveller[]): TravellerCertificate[] =>
  travellers.flatMap((each) => currentDocument(each) ?? []);

const namesIn = (documents: readonly TravellerCertificate[]) => documents.map(({ fullName }) => fullName).join('、');

function keyOf(traveller: BookingTraveller): TravellerKey {
  return { id: currentDocument(traveller)?.staffId ?? '', itravelerType: traveller.itravelerType };
}
