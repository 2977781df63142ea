import { NgModule } from '@angular/core';
import { is_wechat, isDingTalk } from '@app/platform/clients';
import { settings } from '@settings';
import { loadScript } from '@shared/load-script';
import { DDTALK_API, DDTalkApiFunc } from './dingtalk';
import { WX_API, WxApiFunc } from './wechat';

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
    if (is_wechat) loadScript(settings.wechatSdk).catch(() => {});
    if (isDingTalk()) loadScript(settings.dingTalkSdk).catch(() => {});
  }
}
