/*
 * Reads and saves identity documents of staff. Creating and updating both end in `saveDocument`,
 * so its rules apply to both.
 */
import { ERR } from '@api/errors';
import { type Operations } from '../../access/operations';
import { saveDocument } from '../../rules/documents';
import { type IdentityInfo, identityInfos } from '../../tables/documents';

export default {
  getIdentityInfoBy: ({ guarded }, { staffId = '', certificateType }: Partial<IdentityInfo>) =>
    guarded(identityInfos).all({ where: { staffId, certificateType } })[0] ?? null,

  createIdentityInfo: saveDocument,

  // The changes are merged first because `saveDocument` gets a whole record. A document keeps its
  // person and certificate type; sending the same values again is accepted.
  updateIdentityInfo(context, id: string, changes: Partial<IdentityInfo>) {
    const before = context.guarded(identityInfos).needToChange(id);
    const after = { ...before, ...changes };
    if (after.staffId !== before.staffId || after.certificateType !== before.certificateType) throw ERR.FORBIDDEN();
    return saveDocument(context, after);
  },
} satisfies Operations;
