/*
 * Finds the first problem in a traveller's document and returns its message, or undefined if there
 * is none. Staff and contacts share `documentProblem` and differ in the rules passed to it;
 * contacts also have their name checked before it and their mobile number after it.
 */
import { CheckMobile } from '@shared/checks';
import { type CheckResult, checkResult, isCardID } from '@shared/id-card';
import { ECertificateType } from '../../core/booking.enums';
import { type TravellerCertificate } from '../../core/traveller';
import { isChineseName } from '../chinese-name';

/** The rules that differ between staff and external contacts. */
interface DocumentRules {
  /** The valid numbers of a travel permit for Hong Kong and Macau. */
  pass: RegExp;
  longestLatinName: number;
}

/**
 * Staff permits take 5 to 20 digits after the letter, in either case, and their Latin names have
 * no limit.
 */
const ofStaff: DocumentRules = { pass: /^[HM]\d{5,20}$/i, longestLatinName: Infinity };
/**
 * Exactly 8 or 10 digits: H123456789 has 9, so it fails here but passes for staff.
 */
const ofContacts: DocumentRules = { pass: /^[HM](\d{8}|\d{10})$/i, longestLatinName: 26 };

/** The name and mobile number come from the host app, so they aren't checked. */
export function staffDocumentProblem(document: TravellerCertificate): string | undefined {
  return documentProblem(document, ofStaff);
}

export function contactDocumentProblem(document: TravellerCertificate): string | undefined {
  if (!document.fullName) return '请输入姓名';
  if (!isChineseName(document.fullName)) return '姓名格式不正确';
  // The `??` lets the mobile number be checked only when the document itself has no problem.
  return documentProblem(document, ofContacts) ?? (CheckMobile(document.mobile) ? undefined : '请输入正确的手机号');
}

function documentProblem(document: TravellerCertificate, rules: DocumentRules): string | undefined {
  const { certificateType, idNo, birthday, lastName, firstName } = document;
  if (!certificateType) return '请选择证件类型';
  if (!idNo) return '请输入证件号码';
  const { flag, msg } = checkNumber(document, rules);
  if (!flag) return msg;
  // An ID card is finished here, so its birthday and Latin name may be empty.
  if (certificateType === ECertificateType.ID) return undefined;

  if (!birthday) return '请选择出生日期';
  if (!lastName || !firstName) return '请输入完整的姓(拼音)名(拼音)';
  // Spaces are allowed, so "mei mei" passes, but a digit, a hyphen or an apostrophe fails. The
  // limit applies to each name separately.
  const isLatin = (name: string) => /^[A-Za-z ]+$/.test(name) && name.length <= rules.longestLatinName;
  return isLatin(lastName) && isLatin(firstName) ? undefined : '请输入正确的姓(拼音)名(拼音)';
}

function checkNumber({ certificateType, idNo }: TravellerCertificate, rules: DocumentRules): CheckResult {
  switch (certificateType) {
    case ECertificateType.ID:
      return isCardID(idNo);
    case ECertificateType.PASSPORT:
      return isPASSPORT(idNo);
    case ECertificateType.HKMTP:
      return isHKMTP(idNo, rules);
    default:
      // Other types accept any number, such as 军-1; `documentProblem` has already turned away an
      // empty one.
      return checkResult(undefined);
  }
}

function isPASSPORT(number: string): CheckResult {
  if (!number) return checkResult('请输入护照号');
  return checkResult(/^[A-Za-z\d]{5,15}$/.test(number) ? undefined : '证件号码为5-15位，只能包含英文和数字');
}

function isHKMTP(number: string, { pass }: DocumentRules): CheckResult {
  if (!number) return checkResult('请输入港澳证号');
  return checkResult(pass.test(number) ? undefined : '港澳通行证格式不正确');
}
