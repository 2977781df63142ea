import { Injectable } from '@angular/core';
import { shell } from './globals';

/**
 * Replaces the app's web files on the phone by newer ones. The plugin reports its steps as events for
 * `PhoneShell.on`, such as "chcp_updateInstalled".
 */
@Injectable({ providedIn: 'root' })
export class HotUpdate {
  get available(): boolean {
    return !!shell.chcp;
  }

  /** Fetches newer files if there are any. False when there are none, or when they cannot be had. */
  async fetch(manifestAddress: string): Promise<boolean> {
    const { chcp } = shell;
    if (!chcp) return false;
    return new Promise((resolve) => chcp.fetchUpdate((error) => resolve(!error), { 'config-file': manifestAddress }));
  }

  /**
   * Installs what was fetched, after which the app starts anew by itself. Resolves with the reason when the
   * plugin reports that it failed, and rejects when the plugin breaks.
   */
  install(): Promise<unknown> {
    return new Promise((resolve) => shell.chcp!.installUpdate((error) => resolve(error || undefined)));
  }
}
