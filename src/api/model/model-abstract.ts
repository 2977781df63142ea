import { patience } from '@shared/patience';
import { type DestroyOptions, hasEntries, type ModelClass, type ModelObject, NONE, type Values } from './model-object';

/** What every store of an entity class does: make objects, send their changes, delete them. */
export abstract class ModelAbstract<T extends ModelObject = ModelObject> {
  /** Whether the app keeps the objects itself. */
  readonly isLocal: boolean = true;

  constructor(readonly $class: ModelClass<T>) {}

  get $name(): string {
    return this.$class.$name;
  }

  /** Creates or updates the object with these values and gives the record that is stored then. */
  protected abstract $update(object: T, changes: Values): Promise<Values>;
  protected abstract $destroy(object: T, options?: DestroyOptions): Promise<unknown>;

  /** A new, unsaved object with its defaults. Values that are no fields of the class are ignored. */
  create(values: Partial<T> = {}): T {
    const given = values as Values;
    const object = new this.$class();
    const fields: Values = {};
    for (const name of this.$class.$fieldnames) {
      const { primaryKey, defaultValue } = this.$class.$fields[name];
      let value = given[name];
      if (value == null && !primaryKey) {
        value = (typeof defaultValue === 'function' ? defaultValue() : defaultValue) ?? value;
      }
      if (value !== undefined) fields[name] = value;
    }
    object.$created = true;
    object.$fields = fields;
    const parents = Object.entries(this.$class.$parents);
    if (parents.length) {
      object.$parents = Object.fromEntries(parents.map(([link, type]) => [link, type.$model.create(given)]));
    }
    return object;
  }

  /** Sends the pending changes, if there are any; called by the object's `save`. */
  async update(object: T): Promise<T> {
    // One at a time: a second tap on a button must not create the object twice.
    while (object.$saving) await endOfSaving(object);
    const changes = object.$fields;
    const parents = Object.values(object.$parents);
    if (!object.$created && ![object, ...parents].some((each) => hasEntries(each.$fields))) return object;

    object.$fields = NONE;
    const reply = this.$update(object, changes);
    const saving = { changes, done: reply.catch(() => {}), since: Date.now() };
    object.$saving = saving;
    // A later save has taken these changes along, and knows the newer record.
    const isOutdated = () => object.$saving !== saving;
    try {
      const stored = await reply;
      if (isOutdated()) return object;
      object.target = stored;
      object.$created = undefined;
    } catch (error) {
      if (!isOutdated()) object.$fields = { ...changes, ...object.$fields };
      throw error;
    } finally {
      if (!isOutdated()) {
        object.$saving = undefined;
        object.$fields = changesOf(object);
      }
    }
    return object;
  }

  /** Deletes the object; called by the object's `destroy`. */
  async destroy(object: T, options?: DestroyOptions): Promise<void> {
    // The server knows nothing of an object that was never saved.
    if (!object.$created) await this.$destroy(object, options);
    object.target = undefined;
    object.$fields = object.$resolved = object.$assigned = NONE;
  }
}

/** Waits for the save under way, but not for ever. Where nobody knows any more whether it was carried out, its changes go out again. */
async function endOfSaving(object: ModelObject): Promise<void> {
  const saving = object.$saving!;
  if (object.$created) return void (await saving.done);
  let timer;
  const isOver = new Promise<false>((resolve) => {
    timer = setTimeout(() => resolve(false), saving.since + patience - Date.now());
  });
  const isAnswered = await Promise.race([saving.done.then(() => true), isOver]);
  clearTimeout(timer);
  if (isAnswered || object.$saving !== saving) return;
  object.$saving = undefined;
  object.$fields = { ...saving.changes, ...object.$fields };
}

/** The pending changes that differ from the stored record. */
export function changesOf(object: ModelObject): Values {
  const changes = Object.entries(object.$fields).filter(([name, value]) => value !== object.target?.[name]);
  return changes.length ? Object.fromEntries(changes) : NONE;
}
