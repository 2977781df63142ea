import { open, type Operations } from '../core/parts';
import { sendCheckCode } from '../data/check-codes';

export default {
  getMsgCheckCode: open(({ db }, { mobile }: { mobile: string }) => sendCheckCode(db, mobile)),
} satisfies Operations;
