import { latest } from '@shared/latest';
import { type ITravelerTypeType } from '../../core/booking.enums';
import { type BookingPerson, type BookingTraveller, currentDocument, withoutDocument } from '../../core/traveller';

interface TravellerRow {
  person: BookingPerson;
  traveller: BookingTraveller;
}

interface GroupSource {
  /** In any order. */
  getPeople(ids: string[]): Promise<BookingPerson[]>;
  getTraveller(id: string): Promise<BookingTraveller>;
}

/**
 * The staff, or the external contacts, who travel. The rows change only when all their answers have come, so that a
 * booking is never for others than those on the screen. A load that fails leaves the rows as they were, and rejects.
 */
export class TravellerGroup {
  rows: TravellerRow[] = [];
  /** Those of the rows, or of the choice that is being loaded. */
  ids: string[] = [];

  private readonly turn = latest();

  constructor(
    private readonly itravelerType: ITravelerTypeType,
    private readonly source: GroupSource,
  ) {}

  /** For the booking. Whoever has no document gets an empty one, which the booking form asks to fill in. */
  get travellers(): BookingTraveller[] {
    return this.rows.map(({ person, traveller }) => ({
      ...(currentDocument(traveller) ? traveller : withoutDocument(person)),
      itravelerType: this.itravelerType,
    }));
  }

  choose(ids: readonly string[]): Promise<void> {
    this.ids = ids.filter(Boolean);
    return this.load([]);
  }

  reload(): Promise<void> {
    return this.load([]);
  }

  /** Names and mobile numbers stay as they are. */
  reloadDocuments(): Promise<void> {
    return this.load(this.rows.map(({ person }) => person));
  }

  remove(index: number): void {
    const [{ person }] = this.rows.splice(index, 1);
    this.ids = this.ids.filter((id) => id !== person.id);
  }

  private async load(known: BookingPerson[]): Promise<void> {
    try {
      await this.turn(
        () => this.rowsOf(this.ids, known),
        // Somebody may have been removed meanwhile.
        (rows) => (this.rows = rows.filter(({ person }) => this.ids.includes(person.id))),
      );
    } catch (error) {
      this.ids = this.rows.map(({ person }) => person.id);
      throw error;
    }
  }

  private async rowsOf(ids: string[], known: BookingPerson[]): Promise<TravellerRow[]> {
    const unknown = ids.filter((id) => !known.some((person) => person.id === id));
    const people = unknown.length ? [...known, ...(await this.source.getPeople(unknown))] : known;
    const rows: TravellerRow[] = [];
    for (const id of ids) {
      const person = people.find((each) => each.id === id);
      if (!person) throw new Error('未找到出差人信息');
      rows.push({ person, traveller: await this.source.getTraveller(id) });
    }
    return rows;
  }
}
