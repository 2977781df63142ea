import { settings } from '@settings';

type Command = (...args: unknown[]) => void;

declare global {
  interface Window {
    pageTracker?: {
      /** What the vendor's script still has to do. */
      queue: unknown[][];
      identify: Command;
      track: Command;
    };
  }
}

/** Has the analytics vendor's script count page views. Commands wait in a queue until it has loaded. */
export function startPageTracker({ script, appKey } = settings.pageTracker): void {
  if (!script) return;
  const queue: unknown[][] = [['init', appKey, { visualizer: true }]];
  const later =
    (name: string): Command =>
    (...args) =>
      queue.push([name, ...args]);
  const tracker = { queue, identify: later('identify'), track: later('track') };
  window.pageTracker = tracker;

  const element = document.createElement('script');
  element.async = true;
  element.src = script;
  element.addEventListener('error', () => {
    // Whoever waits for a command to be done must not wait in vain.
    const onlyCallBack: Command = (...args) => args.forEach((each) => typeof each === 'function' && each());
    Object.assign(tracker, { identify: onlyCallBack, track: onlyCallBack });
  });
  document.head.append(element);
}
