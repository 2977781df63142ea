declare global {
  interface Window {
    /** A start script leaves it on the page inside the DingTalk client of a phone, and nowhere else. */
    ddtalk?: { getCorpid(): string | null };
  }
}

/** Whether the app runs inside the WeChat client. WeChat Work, which also goes by that name, is another one. */
export const is_wechat = /micromessenger/i.test(navigator.userAgent) && !/wxwork/i.test(navigator.userAgent);

/** Whether the app runs inside the DingTalk client of a phone. */
export function isDingTalk(): boolean {
  return !!window.ddtalk;
}
