import { type Methods } from '../core/parts';

export default {
  /** Where the supplier sells rooms. */
  getBookLink: ({ db }, _detail, { supplierId }: { supplierId: string }) =>
    db.named('Supplier').get(supplierId)?.['hotelBookLink'] ?? null,
} satisfies Methods<object>;
