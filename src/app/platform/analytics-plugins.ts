import { Injectable } from '@angular/core';
import { shell } from './globals';

@Injectable({ providedIn: 'root' })
export class AnalyticsPlugins {
  startPushAnalytics(): boolean {
    shell.JAnalytics?.init();
    return !!shell.JAnalytics;
  }

  // Nothing in the app uses this yet.
  get hasAppCenter(): boolean {
    return !!shell.AppCenter?.Analytics;
  }

  // Nothing in the app uses this yet.
  /** Turns on App Center's statistics first if they are off. */
  async trackInAppCenter(event: string, properties: object): Promise<void> {
    const plugin = shell.AppCenter?.Analytics;
    if (!plugin) return;
    const enabled = await new Promise<boolean>((resolve, reject) => plugin.isEnabled(resolve, reject));
    if (!enabled) await new Promise<void>((resolve, reject) => plugin.setEnabled(true, resolve, reject));
    await new Promise<void>((resolve, reject) => plugin.trackEvent(event, properties, resolve, reject));
  }
}
