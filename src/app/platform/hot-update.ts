import { Injectable } from '@angular/core';
import { shell } from './globals';

/**
 * Replaces the app's web files on the phone. The plugin reports its progress with events such as
 * "chcp_updateInstalled": listen to them with `PhoneShell.on`.
 */
@Injectable({ providedIn: 'root' })
export class HotUpdate {
  get available(): boolean {
    return !!shell.chcp;
  }

  /** False if there are no newer files, or if they can't be downloaded. */
  async fetch(manifestAddress: string): Promise<boolean> {
    const { chcp } = shell;
    if (!chcp) return false;
    return new Promise((resolve) => chcp.fetchUpdate((error) => resolve(!error), { 'config-file': manifestAddress }));
  }

  /**
   * The app restarts after the installation. If the installation fails, resolves with the reason. Rejects only if the
   * plugin itself throws an error.
   */
  install(): Promise<unknown> {
    return new Promise((resolve) => shell.chcp!.installUpdate((error) => resolve(error || undefined)));
  }
}
