/** Whether the phone reports that it is offline. The phone may be wrong, so requests are sent anyway. */
export const isOffline = () => globalThis.navigator?.onLine === false;

export const noConnection = '网络连接失败,请稍后重试';
