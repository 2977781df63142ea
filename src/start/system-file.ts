declare global {
  interface Window {
    /** The web view's own `File` class. The phone's file plugin replaces `window.File`. */
    SystemFile?: typeof File;
  }
}

export function keepSystemFile(address = location.href): void {
  if (!(address.includes('android_asset') && address.includes('Application'))) window.SystemFile = window.File;
}
