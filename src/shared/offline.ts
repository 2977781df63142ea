/** The phone may report this wrongly, so requests are sent anyway. */
export const isOffline = () => globalThis.navigator?.onLine === false;

export const noConnection = '网络连接失败,请稍后重试';
