declare global {
  interface Window {
    /** The web view's own constructor of files; the phone's plugin for files puts another in its place. */
    SystemFile?: typeof File;
  }
}

export function keepSystemFile(address = location.href): void {
  if (!(address.includes('android_asset') && address.includes('Application'))) window.SystemFile = window.File;
}
