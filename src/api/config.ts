import { asRecord } from '@shared/as-record';
import { storedRecord } from '@shared/stored-key';

/** The content of "config.json". The app stores a copy in the same format. */
interface EnvironmentConfig {
  ver?: string;
  name?: string;
  /** The address from which the app loads its web files and updates. */
  update?: string;
  /** Address of the API server, with or without "/API" at its end. */
  api?: string;
  /** Whether error texts of remote calls name the call. */
  debug?: boolean;
  /** The builds that a tester can select. */
  UI?: { name: string; update: string; debug?: boolean }[];
  /** The servers that a tester can select. */
  API?: { name: string; api: string }[];
  /** Whether testers can enter their tester id to use their own builds and servers. */
  tester?: boolean;
  /** Whether the pages for developers, `#/workshop`, are available. */
  workshop?: boolean;
}

interface Configuration extends EnvironmentConfig {
  /** Loads the configuration again, and renews `$ready`. */
  $reload(): void;
  /** Await this promise before you read any key. Never rejects. */
  $ready: Promise<void>;
  /** The configuration without `$reload` and `$ready`, so that the app can store it. */
  $config: EnvironmentConfig;
}

declare global {
  interface Window {
    /** Address of the installed app's web files. Undefined in a browser. */
    bundle_url?: string;
    /** If this is set before the app's scripts are loaded, the configuration isn't loaded automatically. */
    __skip_config_load__?: boolean;
  }
}

export const storedConfig = storedRecord<EnvironmentConfig>('config.json', 'device', 'local', 'or fail');

/** Milliseconds without an answer after which the configuration is loaded from the next address. */
const configTimeout = 10_000;

/** The app's configuration, such as the addresses of its servers. Each key of "config.json" becomes a property. */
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
    // `workshop` isn't stored, because the server has to allow the developer pages at each start.
    storedConfig.set({ ...C.$config, workshop: undefined });
  } catch (error) {
    console.error('Error on storing config:', error);
  }
}

/**
 * A stored text, number or flag stays, because the user may have chosen it. Lists and the version come from the loaded
 * file.
 */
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

/** The text of a file that comes with the app. Undefined if the file can't be loaded. */
export function ownFile(name: string, folder = '.'): Promise<string | undefined> {
  return new Promise((resolve) => {
    // Unlike `fetch`, `XMLHttpRequest` can load files from the phone. It reports the status 0 for them.
    const request = new XMLHttpRequest();
    request.addEventListener('loadend', () => {
      const { status, responseText } = request;
      resolve(status && (status < 200 || status > 299) ? undefined : responseText);
    });
    try {
      request.open('GET', new URL(name, new URL(folder, document.baseURI)));
      request.timeout = configTimeout;
      const sentAt = Date.now();
      // Arriving data extends the timeout, so that a slow connection doesn't fail.
      request.addEventListener('progress', () => (request.timeout = Date.now() - sentAt + configTimeout));
      request.send();
    } catch {
      resolve(undefined);
    }
  });
}

/** The folder with the installed app's web files. */
function shellFolder(): string | undefined {
  // `cordova.js` isn't loaded yet, so only the protocol shows whether this is the installed app.
  if (location.protocol !== 'file:') return undefined;
  const apple = /ios|iphone|ipod|ipad/i.test(navigator.userAgent);
  return apple ? new URL('.', location.href).href : 'file:///android_asset/www/';
}

if (!window.__skip_config_load__) C.$reload();

/** Removes the "/API" with which some configured addresses end. */
export function apiBase(api: string): string {
  return api.replace(/\/API$/, '') || '.';
}
