import { type Methods } from '../access/operations';
import { suppliers } from '../tables/suppliers';

export default {
  getBookLink: ({ db }, _detail, { supplierId }: { supplierId: string }) =>
    db.table(suppliers).get(supplierId)?.hotelBookLink ?? null,
} satisfies Methods<object>;
