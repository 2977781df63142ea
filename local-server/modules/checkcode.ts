/*
 * Passes a mobile number to `sendCheckCode` and returns what that gives.
 */
import { open, type Operations } from '../access/operations';
import { sendCheckCode } from '../rules/check-codes';

export default {
  getMsgCheckCode: open(({ db }, { mobile }: { mobile: string }) => sendCheckCode(db, mobile)),
} satisfies Operations;
