import { settings } from '@settings';

/** Tells search engines that the app for Android opens the pages of these hosts. */
export function nameAndroidApp({ id, hosts } = settings.phoneApp): void {
  for (const host of hosts) {
    const link = document.createElement('link');
    link.rel = 'alternate';
    link.href = `android-app://${id}/https/${host}/`;
    document.head.append(link);
  }
}
