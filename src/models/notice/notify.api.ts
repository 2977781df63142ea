import { type Values } from '@api/model';

/** What the server's module `notify` offers: messages to people outside the app. */
interface NotifyApi {
  /** Sends the message of that key, whose text the server fills in with the values. */
  submitNotify(message: { key: string; values: Values; userId: string }): Promise<unknown>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    notify: NotifyApi;
  }
}
