/** Whether the phone knows that it has no connection. It may be wrong, so requests are sent all the same. */
export const isOffline = () => globalThis.navigator?.onLine === false;

export const noConnection = '网络连接失败,请稍后重试';
