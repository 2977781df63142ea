import { type Methods } from '../core/parts';

export default {
  /** Where the supplier sells tickets. */
  getBookLink: ({ db }, _detail, { supplierId }: { supplierId: string }) =>
    db.named('Supplier').get(supplierId)?.['trafficBookLink'] ?? null,
} satisfies Methods<object>;
