import { ERR, ERROR_CODE_C } from '@api/errors';

/** The code and message that the app gets for an error. */
export function refusalOf(error: unknown, call: string): { code: number; msg: string } {
  if (error instanceof ERROR_CODE_C) return { code: error.code, msg: error.msg };
  console.error(`${call} failed:`, error);
  return { code: ERR.SYSTEM_ERROR.code, msg: ERR.SYSTEM_ERROR.msg };
}
