import { Injectable } from '@angular/core';
import { shell } from './globals';

/**
 * Replaces the app's web files on the phone with newer ones. The plugin reports its progress with events such as
 * "chcp_updateInstalled": listen to them with `PhoneShell.on`.
 */
@Injectable({ providedIn: 'root' })
export class HotUpdate {
  get available(): boolean {
    return !!shell.chcp;
  }

  /** Downloads newer files. False if there are none, or if they can't be downloaded. */
  async fetch(manifestAddress: string): Promise<boolean> {
    const { chcp } = shell;
    if (!chcp) return false;
    return new Promise((resolve) => chcp.fetchUpdate((error) => resolve(!error), { 'config-file': manifestAddress }));
  }

  /**
   * Installs the downloaded files, after which the app restarts. If the installation fails, the promise resolves with
   * the reason. It rejects only if the plugin itself throws an error.
   */
  install(): Promise<unknown> {
    return new Promise((resolve) => shell.chcp!.installUpdate((error) => resolve(error || undefined)));
  }
}
