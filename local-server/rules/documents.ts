/*
 * Saves an identity document after checking its type, name and number. A person has one row per
 * document type, which a second save overwrites.
 */
import { ERR, ERROR_CODE_C } from '@api/errors';
import { ECertificateType } from '@models/staff/staff.enums';
import { type Context } from '../access/context';
import { type Row } from '../core/database';
import { type IdentityInfo, identityInfos } from '../tables/documents';

/** The saved document replaces an earlier one of the same type. */
export function saveDocument({ guarded }: Context, sent: Partial<IdentityInfo> & { id?: string }): Row<IdentityInfo> {
  // A sent id is dropped, since the person and type determine the row. The defaults replace
  // undefined but not null, so the checks below handle null themselves.
  const { id: _id, staffId = '', certificateType = ECertificateType.ID, fullName = '', idNo = '', ...rest } = sent;
  // The enum also maps names to numbers, so a text such as "ID" would pass the lookup without the
  // integer check.
  if (!Number.isInteger(certificateType) || !ECertificateType[certificateType]) {
    throw ERR.INVALID_ARGUMENT('certificateType');
  }
  if (!String(fullName ?? '').trim()) throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, '姓名不能为空');
  if (!String(idNo ?? '').trim()) throw new ERROR_CODE_C(ERR.INVALID_ARGUMENT.code, '证件号码不能为空');

  const documents = guarded(identityInfos);
  const values = { ...rest, staffId, certificateType, fullName, idNo };
  const [stored] = documents.all({ where: { staffId, certificateType } });
  return stored ? documents.update(stored.id, values) : documents.create(values);
}
