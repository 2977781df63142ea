import { type Methods } from '../access/operations';
import { suppliers } from '../tables/suppliers';

export default {
  getBookLink: ({ db }, _detail, { supplierId }: { supplierId: string }) =>
    db.table(suppliers).get(supplierId)?.trafficBookLink ?? null,
} satisfies Methods<object>;
