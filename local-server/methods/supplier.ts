import { type Operations } from '../access/operations';
import { suppliers } from '../tables/suppliers';

export const classMethods = {
  /** The website on which the supplier sells tickets or rooms. */
  getBookLink({ db }, { id, isHotel }: { id: string; isHotel?: boolean }) {
    const { hotelBookLink, trafficBookLink } = db.table(suppliers).need(id);
    return (isHotel ? hotelBookLink : trafficBookLink) ?? null;
  },
} satisfies Operations;
