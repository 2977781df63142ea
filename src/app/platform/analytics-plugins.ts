import { Injectable } from '@angular/core';
import { shell } from './globals';

/** The phone's two plugins that count how the app is used. */
@Injectable({ providedIn: 'root' })
export class AnalyticsPlugins {
  /** Starts the push vendor's counting. False where its plugin is absent. */
  startPushAnalytics(): boolean {
    shell.JAnalytics?.init();
    return !!shell.JAnalytics;
  }

  // Nothing in the app uses this yet.
  get hasAppCenter(): boolean {
    return !!shell.AppCenter?.Analytics;
  }

  // Nothing in the app uses this yet.
  /** Counts an event in App Center, whose counting it switches on first if it is off. */
  async trackInAppCenter(event: string, properties: object): Promise<void> {
    const plugin = shell.AppCenter?.Analytics;
    if (!plugin) return;
    const enabled = await new Promise<boolean>((resolve, reject) => plugin.isEnabled(resolve, reject));
    if (!enabled) await new Promise<void>((resolve, reject) => plugin.setEnabled(true, resolve, reject));
    await new Promise<void>((resolve, reject) => plugin.trackEvent(event, properties, resolve, reject));
  }
}
