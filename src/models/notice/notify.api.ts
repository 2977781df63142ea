import { type Values } from '@api/model';

/** Sends messages outside the app. */
interface NotifyApi {
  /** `key` names the text of the message. The server fills in the values. */
  submitNotify(message: { key: string; values: Values; userId: string }): Promise<unknown>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    notify: NotifyApi;
  }
}
