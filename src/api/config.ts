import { asRecord } from '@shared/as-record';
import { storedRecord } from '@shared/stored-key';

/** The environment file "config.json", as loaded and as stored. Every key may be missing. */
interface EnvironmentConfig {
  ver?: string;
  /** Label of the environment in use. */
  name?: string;
  /** Where the app's web files and updates come from. */
  update?: string;
  /** Address of the API server, without "/API" at its end. */
  api?: string;
  /** Whether texts of remote-call errors name the call. */
  debug?: boolean;
  /** The web environments that a tester can switch to. */
  UI?: { name: string; update: string; debug?: boolean }[];
  /** The API environments that a tester can switch to. */
  API?: { name: string; api: string }[];
  /** Whether the switch also offers the reviewer's test server. */
  tester?: boolean;
  /** Whether the trial pages for people who work on the app are open. */
  workshop?: boolean;
}

interface Configuration extends EnvironmentConfig {
  /** Loads the configuration anew; `$ready` then stands for this load. */
  $reload(): void;
  /** Await it before you read any key. Never rejects. */
  $ready: Promise<void>;
  /** The merged record as it was stored. The environment switch edits it and stores it again. */
  $config: EnvironmentConfig;
}

declare global {
  interface Window {
    /** Address of the app's own web files inside the phone shell; absent in a browser. */
    bundle_url?: string;
    /** Set before the app's scripts load to keep the configuration from loading by itself. */
    __skip_config_load__?: boolean;
  }
}

export const storedConfig = storedRecord<EnvironmentConfig>('config.json', 'device', 'local', 'or fail');

/** Milliseconds after which a place that doesn't answer is given up for the next one. */
const patience = 10_000;

/** The environment the app runs in: which servers it talks to. Each key of the file is a member. */
export const C: Configuration = {
  $reload() {
    window.bundle_url ??= shellFolder();
    const stored = readStored();
    const sources = [stored.update, window.bundle_url].filter((folder) => folder && typeof folder === 'string');
    C.$ready = load(stored, [...(sources as string[]), '.']);
  },
  $ready: Promise.resolve(),
  $config: {},
};

async function load(stored: EnvironmentConfig, folders: string[]): Promise<void> {
  let fetched: object | undefined;
  for (const folder of folders) fetched ??= asRecord(await ownFile('config.json', folder));

  C.$config = merge(stored, fetched ?? {});
  Object.assign(C, C.$config);
  try {
    // Who opened the workshop once does not keep it: the server says so each time.
    storedConfig.set({ ...C.$config, workshop: undefined });
  } catch (error) {
    console.error('Error on storing config:', error);
  }
}

/** What a user chose sticks: stored plain values win, while lists and the version follow the file. */
function merge(stored: EnvironmentConfig, fetched: object): EnvironmentConfig {
  const merged: Record<string, unknown> = { ...stored };
  for (const [key, value] of Object.entries(fetched)) {
    if (key === 'ver' || merged[key] === undefined || typeof merged[key] === 'object') merged[key] = value;
  }
  return merged;
}

function readStored(): EnvironmentConfig {
  try {
    return storedConfig.get() ?? {};
  } catch (error) {
    console.error('Error on loading config:', (error as Error).message);
    return {};
  }
}

/** The text of a file that comes with the app. Gives nothing when it can't be had. */
export function ownFile(name: string, folder = '.'): Promise<string | undefined> {
  return new Promise((resolve) => {
    // The files of the phone itself can't be had through `fetch`; they answer with status 0.
    const request = new XMLHttpRequest();
    request.addEventListener('loadend', () => {
      const { status, responseText } = request;
      resolve(status && (status < 200 || status > 299) ? undefined : responseText);
    });
    try {
      request.open('GET', new URL(name, new URL(folder, document.baseURI)));
      request.timeout = patience;
      const sentAt = Date.now();
      // A slow line is left alone.
      request.addEventListener('progress', () => (request.timeout = Date.now() - sentAt + patience));
      request.send();
    } catch {
      resolve(undefined);
    }
  });
}

/** Where the phone shell keeps the app's own web files; nothing in a browser. */
function shellFolder(): string | undefined {
  // The shell's own script comes after the app's, so its global can't tell yet.
  if (location.protocol !== 'file:') return undefined;
  const apple = /ios|iphone|ipod|ipad/i.test(navigator.userAgent);
  return apple ? new URL('.', location.href).href : 'file:///android_asset/www/';
}

if (!window.__skip_config_load__) C.$reload();

/** An API address without the "/API" at its end that some configurations give it. */
export function apiBase(api: string): string {
  return api.replace(/\/API$/, '') || '.';
}
