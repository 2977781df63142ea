import { type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { type HiddenItem, hiddenItems } from '../tables/hidden-items';

export default {
  /** The reply has a field for each hidden card, named after the card's id, kind and page. */
  'GET /api/v1/app/isDisplayCheck': ({ db, staff }) => {
    const hidden = db.table(hiddenItems).find({ where: { staffId: staff.id } });
    return Object.fromEntries(hidden.map((item) => [`${item.hideItemId}${item.type}${item.displayPlace}`, true]));
  },

  'POST /api/v1/app/hideItem': (
    { db, staff },
    { body: { hideItemId, type, displayPlace } }: HttpRequest<HiddenItem>,
  ) => {
    const item = { staffId: staff.id, hideItemId, type, displayPlace };
    const store = db.table(hiddenItems);
    if (!store.find({ where: item }).length) store.create(item);
    return true;
  },
} satisfies Routes;
