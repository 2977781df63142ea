/*
 * Builds the parts of the local server from the modules in the folders next to it and keeps them
 * for the life of the process. Each folder is read in sorted order, and the exports of a file are
 * stored under its camelCase name. Tables are collected first because the standard store
 * operations are derived from them, and the operations written by hand are laid over those. Method
 * calls come last, as they need the finished method maps. Something written twice stops the
 * loading with an error instead of replacing what came before.
 */
import { readdirSync } from 'node:fs';
import { join, sep } from 'node:path';
import { pathToFileURL } from 'node:url';
import { type Methods, type Operations, type Routes } from './access/operations';
import { methodCalls } from './access/record-methods';
import { storeOperations } from './access/store-operations';
import { Samples, Table, type Fields } from './core/database';

export interface Parts {
  tables: Table<Fields>[];
  samples: Samples<Fields>[];
  modules: Map<string, Operations>;
  /** By the entity's name, such as "staff". */
  methods: Map<string, Methods<object>>;
  /** Methods that are called on an entity's class, without a record. */
  classMethods: Map<string, Operations>;
  routes: Routes;
}

let parts: Promise<Parts> | undefined;

/** Collects the exports of `tables/`, `samples/`, `modules/`, `methods/` and `routes/`. */
export function loadParts(): Promise<Parts> {
  // The promise is stored, not its result, so calls that arrive while the folders are still
  // loading share one collection.
  return (parts ??= collect());
}

async function collect(): Promise<Parts> {
  // Flattens the exports of all files into one list, whatever their names. The `instanceof`
  // filters below then drop helpers and constants that are exported beside the tables and samples.
  const exportsOf = async (folder: string) => (await load(folder)).flatMap(([, file]) => Object.values(file));
  const tables = (await exportsOf('tables')).filter((each) => each instanceof Table);
  const samples = (await exportsOf('samples')).filter((each) => each instanceof Samples);
  // Of two tables with the same name, the database would silently use only the first.
  const twin = tables.find((each) => tables.some((other) => other !== each && other.name === each.name));
  if (twin) throw new Error(`The table "${twin.name}" is written in two files of the local server`);

  const written = new Map<string, Operations>();
  for (const [name, file] of await load('modules')) add(written, name, file['default']);
  const modules = storeOperations(tables);
  // The order of the spreads matters: a written operation replaces the generated one with the same
  // name, while the other generated ones stay.
  for (const [name, operations] of written) modules.set(name, { ...modules.get(name), ...operations });

  const methods: Parts['methods'] = new Map();
  const classMethods: Parts['classMethods'] = new Map();
  for (const [name, file] of await load('methods')) {
    add(methods, name, file['default']);
    add(classMethods, name, file['classMethods']);
  }

  // Set after the loop above, so this entry replaces a module that is called "model".
  modules.set('model', methodCalls(methods, classMethods));

  const routes = new Map<string, Routes>();
  // All route files share the key "all", so `add` also notices a route that two different files
  // define.
  for (const [, file] of await load('routes')) add(routes, 'all', file['default']);
  return { tables, samples, modules, methods, classMethods, routes: routes.get('all') ?? {} };
}

/**
 * Files in a subfolder get the subfolder's name: `trip-plan.ts` and `trip-plan/invoices.ts` both belong to "tripPlan".
 */
async function load(folder: string): Promise<[name: string, file: Record<string, unknown>][]> {
  const root = join(import.meta.dirname, folder);
  // Test files are left out because importing one would run it. Sorting makes the order
  // independent of the file system.
  const files = readdirSync(root, { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.ts') && !file.endsWith('.test.ts'))
    .sort();
  return Promise.all(
    files.map(async (file): Promise<[string, Record<string, unknown>]> => {
      // The first path segment is the name: "trip-plan/invoices.ts" gives "trip-plan", and
      // "trip-plan.ts" gives the same once its ending is removed.
      const name = file.split(sep)[0].replace(/\.ts$/, '');
      const camelCase = name.replace(/-(\w)/g, (_, letter) => letter.toUpperCase());
      // A dynamic import takes a URL, and a plain absolute path with a drive letter would be
      // misread as one.
      return [camelCase, await import(pathToFileURL(join(root, file)).href)];
    }),
  );
}

/**
 * A missing export arrives as undefined and becomes an empty object, so the name still gets an
 * entry.
 */
function add<T extends object>(all: Map<string, T>, name: string, found: unknown = {}): void {
  const known = all.get(name) ?? {};
  // Only own keys count, so an operation called "toString" doesn't clash with the inherited one.
  const twice = Object.keys(found as T).find((key) => Object.hasOwn(known, key));
  if (twice) throw new Error(`"${twice}" of "${name}" is written in two files of the local server`);
  all.set(name, { ...known, ...(found as T) } as T);
}
