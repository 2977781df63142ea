/*
 * Runs the checks for external contacts and for staff on the same documents and compares their
 * messages. A table lists changes to a valid passport, and one test body applies each row to both
 * checks.
 */
import { ECertificateType } from '../../core/booking.enums';
import { type TravellerCertificate } from '../../core/traveller';
import { contactDocumentProblem, staffDocumentProblem } from './document-checks';

const { ID, PASSPORT, HKMTP, OTHERS } = ECertificateType;
/**
 * Passes both checks as it stands, so a message in the table comes from the changes in its row.
 */
const passport: TravellerCertificate = {
  ...{ staffId: 's', fullName: '韩梅', mobile: '19912345678', certificateType: PASSPORT, idNo: 'E1234' },
  ...{ lastName: 'HAN', firstName: 'mei mei', birthday: '1990-02-15' },
};
const pass = (idNo: string) => ({ certificateType: HKMTP, idNo });

const fine = undefined;
const badPass = '港澳通行证格式不正确';
const badPassport = '证件号码为5-15位，只能包含英文和数字';
const badLatin = '请输入正确的姓(拼音)名(拼音)';

// Some rows sit on a limit: a name of 2 characters plus 28 has the full 30 and passes, and one
// more fails. A permit with 9 digits is fine for staff, but contacts need 8 or 10. Other rows fix
// the order of the checks: with a wrong mobile number and no birthday, the birthday is reported
// first. The ID card row without birthday and Latin name passes, because those fields aren't
// needed there.
test.each<[Partial<TravellerCertificate>, ofContact: string | undefined, ofStaff: string | undefined]>([
  [{}, fine, fine],
  [{ fullName: '', idNo: '' }, '请输入姓名', '请输入证件号码'],
  [{ fullName: '韩' }, '姓名格式不正确', fine],
  [{ fullName: '韩 梅' }, '姓名格式不正确', fine],
  [{ fullName: '梅'.repeat(21) }, '姓名格式不正确', fine],
  [{ fullName: '阿依古丽·买买提' }, fine, fine],
  [{ fullName: `阿·${'买'.repeat(28)}` }, fine, fine],
  [{ fullName: `阿·${'买'.repeat(29)}` }, '姓名格式不正确', fine],
  [{ mobile: '16612345678' }, fine, fine],
  [{ mobile: '12612345678' }, '请输入正确的手机号', fine],
  [{ mobile: '1', birthday: '', lastName: '' }, '请选择出生日期', '请选择出生日期'],
  [{ certificateType: ID, idNo: '11010519491231002X', birthday: '', lastName: '' }, fine, fine],
  [{ certificateType: ID, idNo: '110105194912310021' }, '你输入的身份证号非法', '你输入的身份证号非法'],
  [{ idNo: 'E123', birthday: '' }, badPassport, badPassport],
  [{ idNo: 'E'.repeat(16) }, badPassport, badPassport],
  [{ idNo: 'E-1234' }, badPassport, badPassport],
  [pass('h12345678'), fine, fine],
  [pass('M1234567890'), fine, fine],
  [pass('H123456789'), badPass, fine],
  [pass('H1234'), badPass, badPass],
  [pass(`M${'1'.repeat(21)}`), badPass, badPass],
  [pass('C12345678'), badPass, badPass],
  [{ certificateType: OTHERS, idNo: '军-1' }, fine, fine],
  [{ lastName: 'A'.repeat(26) }, fine, fine],
  [{ lastName: 'A'.repeat(27) }, badLatin, fine],
  [{ firstName: 'MEI2' }, badLatin, badLatin],
  [{ lastName: '韩', firstName: '' }, '请输入完整的姓(拼音)名(拼音)', '请输入完整的姓(拼音)名(拼音)'],
])('for %o, the message is %s for an external contact, and %s for staff', (changes, ofContact, ofStaff) => {
  // The changes come last, so they replace the fields of the passport.
  const document = { ...passport, ...changes };
  expect([contactDocumentProblem(document), staffDocumentProblem(document)]).toEqual([ofContact, ofStaff]);
});
