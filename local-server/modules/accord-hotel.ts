import { ERR, ERROR_CODE_C } from '@api/errors';
import { type Context } from '../access/context';
import { type Operations } from '../access/operations';
import { type Query } from '../core/query';
import { type AccordHotel, accordHotels } from '../tables/accord-hotels';

export default {
  /** The newest come first, so users see a price that they have just added. */
  getAccordHotels: ({ guarded }, query?: Query) =>
    guarded(accordHotels).found({ order: ['createdAt', 'desc'], ...query }),

  createAccordHotel(context, values: AccordHotel) {
    check(context, values);
    return context.guarded(accordHotels).create(values);
  },

  updateAccordHotel(context, { id, ...changes }: Partial<AccordHotel> & { id: string }) {
    check(context, { ...context.guarded(accordHotels).needToChange(id), ...changes }, id);
    return context.guarded(accordHotels).update(id, changes);
  },
} satisfies Operations;

function check({ db, manager: { companyId } }: Context, { cityCode, accordPrice }: AccordHotel, id = ''): void {
  if (!cityCode) throw ERR.INVALID_ARGUMENT('cityCode');
  if (!(accordPrice > 0)) throw ERR.INVALID_ARGUMENT('accordPrice');
  if (db.table(accordHotels).count({ companyId, cityCode, id: { $ne: id } })) {
    throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, '该城市已设置协议价格');
  }
}
