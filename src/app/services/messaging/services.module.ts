import { NgModule } from '@angular/core';
import { is_wechat, isDingTalk } from '@app/platform/clients';
import { DDTALK_API, DDTalkApiFunc, loadDingTalkSdk } from './dingtalk';
import { WX_API, WxApiFunc, loadWechatSdk } from './wechat';

/** The messaging clients that the app may run in. Their scripts start to load with the app. */
@NgModule({
  providers: [
    { provide: WX_API, useFactory: WxApiFunc },
    { provide: DDTALK_API, useFactory: DDTalkApiFunc },
  ],
})
export class ServicesModule {
  constructor() {
    // Whoever needs a script that could not be had asks for it again.
    if (is_wechat) loadWechatSdk().catch(() => {});
    if (isDingTalk()) loadDingTalkSdk().catch(() => {});
  }
}
