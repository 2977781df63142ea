import { type Methods } from '../core/parts';
import { suppliers } from '../data/suppliers';

export default {
  /** Where the supplier sells rooms. */
  getBookLink: ({ db }, _detail, { supplierId }: { supplierId: string }) =>
    db.table(suppliers).get(supplierId)?.hotelBookLink ?? null,
} satisfies Methods<object>;
