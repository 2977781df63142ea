// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { AnalyticsPlugins } from '@app/platform/analytics-plugins';
import { settings } from '@settings';
import { urlPath } from '@shared/url-path';

/** Sends events to two analytics services. Failures are only logged. */
@Injectable({ providedIn: 'root' })
export class CFAnalytics {
  private readonly host = inject(HostApi).raw;
  private readonly plugins = inject(AnalyticsPlugins);

  tractEvent(eventKey: string, value: object): void {
    // Neither call is awaited, so a slow service holds up neither the caller nor the other
    // service. No rejection goes unhandled, because both methods catch the failure of their
    // request.
    void this.chengfanAnalytics(eventKey, value);
    void this.appCenterTractEvent(eventKey, value);
  }

  async chengfanAnalytics(eventKey: string, value: object): Promise<void> {
    const event = { value, app: 'chengfan-v2', eventKey };
    try {
      await this.host.post(urlPath`/proj/svr-analytics/event`, event, { api: settings.eventsHost });
    } catch (error) {
      console.error('发送统计信息到chengfan-analytics错误:', error);
    }
  }

  async appCenterTractEvent(eventKey: string, value: object): Promise<void> {
    // Without the plugin the event is dropped with a warning, and the promise resolves as usual.
    if (!this.plugins.hasAppCenter) {
      console.warn('AppCenter 或者 AppCenter.Analytics没有安装');
      return;
    }
    try {
      // Without `await`, a rejection would bypass the `catch` below and go unhandled.
      await this.plugins.trackInAppCenter(eventKey, value);
    } catch (error) {
      console.error('appcenter appCenterTractEvent error:', error);
    }
  }
}
