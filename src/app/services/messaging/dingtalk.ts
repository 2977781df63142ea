/*
 * Connects the app to DingTalk's script interface. `DDTalkApiFunc` supplies the set-up object for
 * the current client; its `$resolve()` gets signed parameters from the server, loads the script
 * and waits until DingTalk accepts the configuration. `requestAuthCode` doesn't depend on that
 * set-up: it loads the login script itself and gets the code for a login.
 */
import { InjectionToken } from '@angular/core';
import { API } from '@api/rpc/client';
import { isDingTalk } from '@app/platform/clients';
import { type LoginResponse } from '@models/staff/auth.api';
import { settings } from '@settings';
import { loadScript } from '@shared/load-script';
import { ClientSetUp, signedAddress } from './client-set-up';

/** DingTalk's script interface. `$resolved` stays false outside DingTalk. */
interface DDApi {
  readonly $resolved: boolean;
  $resolve(): Promise<void>;
}

/**
 * Angular finds the value by this object, not by the text, which only describes the token.
 */
export const DDTALK_API = new InjectionToken<DDApi>('app.config');

/**
 * Outside DingTalk, `$resolve()` succeeds at once, so callers can use the same steps everywhere
 * and then check `$resolved`.
 */
export function DDTalkApiFunc(): DDApi {
  return isDingTalk() ? new DDTalkApi() : { $resolved: false, $resolve: async () => {} };
}

/**
 * Adds the type of the `ddtalk` module to the client's list of modules. This has no effect at run
 * time.
 */
declare module '@api/rpc/client' {
  interface RemoteModules {
    ddtalk: {
      /** The parameters for `dd.config`, signed for the page's address. */
      getJSAPIConfig(request: { url: string; orgid: string | null }): Promise<object>;
      /** Signs in the user for whom DingTalk has issued the code. */
      loginByDdTalkCode(request: { corpid: string; code: string }): Promise<LoginResponse>;
    };
  }
}

interface DingTalkSdk {
  config(parameters: object): void;
  ready(done: () => void): void;
  error(fail: (error: unknown) => void): void;
  runtime: {
    permission: {
      requestAuthCode(request: {
        corpId: string;
        onSuccess(answer: { code: string }): void;
        onFail(error: unknown): void;
      }): void;
    };
  };
}

/**
 * Reads `window` on each call, because `dd` may be undefined until the script has loaded.
 */
const sdk = () => (window as unknown as { dd: DingTalkSdk }).dd;

export const loadDingTalkSdk = (address = settings.dingTalkSdk) => loadScript(address, { isThere: sdk });

/** Gets a code from DingTalk with which the server signs in the user. */
export async function requestAuthCode(corpId: string): Promise<string> {
  await loadDingTalkSdk(settings.dingTalkLoginSdk);
  // The promise's own callbacks go to DingTalk, so a refusal rejects here and reaches the caller
  // of `requestAuthCode`.
  const { code } = await new Promise<{ code: string }>((onSuccess, onFail) =>
    sdk().runtime.permission.requestAuthCode({ corpId, onSuccess, onFail }),
  );
  return code;
}

export class DDTalkApi extends ClientSetUp implements DDApi {
  protected async setUp(): Promise<void> {
    // An error in this method is logged by `$resolve()` and leaves `$resolved` false.
    if (!window.ddtalk) throw new Error('不在钉钉客户端');
    const parameters = await API.module('ddtalk').getJSAPIConfig({
      url: signedAddress(),
      orgid: window.ddtalk.getCorpid(),
    });
    await loadDingTalkSdk();
    const dd = sdk();
    await new Promise<void>((resolve, reject) => {
      // Both handlers settle the same promise, and the first to run decides. The one for errors is
      // set before `config`, so that a refused configuration can't go unnoticed and leave the
      // promise pending.
      dd.error(reject);
      dd.config({
        ...parameters,
        jsApiList: [
          'runtime.info',
          'biz.contact.choose',
          'device.notification.confirm',
          'device.notification.alert',
          'device.notification.prompt',
          'biz.ding.post',
          'biz.util.openLink',
          'biz.user.get',
          'runtime.permission.requestAuthCode',
          'device.base.getInterface',
          'device.base.getUUID',
          'biz.util.scan',
        ],
      });
      dd.ready(resolve);
    });
  }
}
