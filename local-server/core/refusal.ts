import { ERR, ERROR_CODE_C } from '@api/errors';

/** What the app gets to hear of a failure. One that nobody foresaw is written to the console as well. */
export function refusalOf(error: unknown, call: string): { code: number; msg: string } {
  if (error instanceof ERROR_CODE_C) return { code: error.code, msg: error.msg };
  console.error(`${call} failed:`, error);
  return { code: ERR.SYSTEM_ERROR.code, msg: ERR.SYSTEM_ERROR.msg };
}
