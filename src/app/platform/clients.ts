declare global {
  interface Window {
    /** Set by a start script if the app runs inside DingTalk on a phone. */
    ddtalk?: { getCorpid(): string | null };
  }
}

/** WeChat Work identifies itself by the same word, but doesn't count. */
export const is_wechat = /micromessenger/i.test(navigator.userAgent) && !/wxwork/i.test(navigator.userAgent);

/** Only true on a phone. */
export function isDingTalk(): boolean {
  return !!window.ddtalk;
}
