import { settings } from '@settings';

type Command = (...args: unknown[]) => void;

declare global {
  interface Window {
    pageTracker?: {
      /** Commands for the vendor's script, which runs them after it has loaded. */
      queue: unknown[][];
      identify: Command;
      track: Command;
    };
  }
}

/** Loads the vendor's script, which counts page views. Until then, commands wait in a queue. */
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
    // Nothing is counted without the script, but the callers may wait for their callbacks.
    const onlyCallBack: Command = (...args) => args.forEach((each) => typeof each === 'function' && each());
    Object.assign(tracker, { identify: onlyCallBack, track: onlyCallBack });
  });
  document.head.append(element);
}
