import { storedText } from '@shared/stored-key';

const trial = storedText('storage_trial', 'device');

/** Shows an error on the splash screen if the browser refuses to store data, because then nobody can sign in. */
export function tellMissingStorage(picture = document.querySelector<HTMLElement>('.start')): void {
  try {
    // Some browsers allow reading but not writing, so try to write.
    trial.set('1');
    trial.remove();
  } catch {
    const reason = Object.assign(document.createElement('p'), {
      role: 'alert',
      textContent: '无法启动：浏览器不允许保存数据。请关闭无痕浏览，或在设置中允许保存网站数据，再重新打开。',
    });
    picture?.replaceChildren(reason);
  }
}
