import { latest } from '@shared/latest';
import { withTimeout } from '@shared/timeouts';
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
 * The travellers of a booking, as the host app has them stored. A page reloads them whenever it is shown, and after
 * each modal that can change them, even a cancelled one.
 */
export class ChosenTravellers {
  /** The keys of the travellers in `list`, or of a new choice that is still loading. */
  private keys: TravellerKey[];
  private reading?: Promise<void>;
  private readonly turn = latest();

  /** The page and the order both use `list`, so the user books exactly for the travellers on the screen. */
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

  /** Replaces all staff or all external contacts in the booking. If the new ones can't be loaded, the old ones stay. */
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

  /** Resolves once `list` matches what the host app has stored. After a failure, `list` is unchanged. */
  reload(): Promise<void> {
    return (this.reading = this.read());
  }

  /** Failures are only logged, because `upToDate` reloads the travellers before an order is sent. */
  refresh(): void {
    this.reload().catch(console.error);
  }

  /**
   * Reloads the travellers just before an order is sent, because their data may have changed. Resolves with a message
   * for the user if a traveller no longer exists or, with `showsDocuments`, if the form shows an outdated document.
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

  /** Removes all staff except these from the booking. Returns true if there was nobody to remove. */
  keep(staffIds: readonly string[]): boolean {
    const others = this.list.filter((each) => !isContact(each) && !staffIds.includes(keyOf(each).id));
    for (const each of others) this.remove(each);
    return !others.length;
  }

  private async read(): Promise<void> {
    let isNewest: boolean;
    try {
      isNewest = await this.turn(
        () => withTimeout(storedTravellers(this.keys, this.source)),
        (travellers) => {
          // The user may have removed a traveller during the request.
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
