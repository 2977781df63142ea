import { type DestroyOptions, type ModelClass, type ModelObject, NONE, type Values } from './model-object';

/** What every store of an entity class does: make objects, save and delete them. */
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
  /** Sends the pending changes, if there are any; called by the object's `save`. */
  abstract update(object: T): Promise<T>;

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

  /** Deletes the object; called by the object's `destroy`. */
  async destroy(object: T, options?: DestroyOptions): Promise<void> {
    // The server knows nothing of an object that was never saved.
    if (!object.$created) await this.$destroy(object, options);
    object.target = undefined;
    object.$fields = object.$resolved = object.$assigned = NONE;
  }
}
