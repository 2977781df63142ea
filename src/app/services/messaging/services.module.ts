import { NgModule } from '@angular/core';
import { is_wechat, isDingTalk } from '@app/platform/clients';
import { DDTALK_API, DDTalkApiFunc, loadDingTalkSdk } from './dingtalk';
import { WX_API, WxApiFunc, loadWechatSdk } from './wechat';

/** If the app runs inside WeChat or DingTalk, the script of that client loads at once. */
@NgModule({
  providers: [
    { provide: WX_API, useFactory: WxApiFunc },
    { provide: DDTALK_API, useFactory: DDTalkApiFunc },
  ],
})
export class ServicesModule {
  constructor() {
    // Ignore a failure: the code that needs the script loads it again.
    if (is_wechat) loadWechatSdk().catch(() => {});
    if (isDingTalk()) loadDingTalkSdk().catch(() => {});
  }
}
