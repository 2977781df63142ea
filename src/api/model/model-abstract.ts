import { type DestroyOptions, type ModelClass, type ModelObject, NONE, type Values } from './model-object';

/** A store creates, saves and deletes the objects of one entity class. */
export abstract class ModelAbstract<T extends ModelObject = ModelObject> {
  /** Whether the objects exist only in the app, not on a server. */
  readonly isLocal: boolean = true;

  constructor(readonly $class: ModelClass<T>) {}

  get $name(): string {
    return this.$class.$name;
  }

  /** Also creates new objects. Returns the stored record. */
  protected abstract $update(object: T, changes: Values): Promise<Values>;
  protected abstract $destroy(object: T, options?: DestroyOptions): Promise<unknown>;
  /** Called by the object's `save`. */
  abstract update(object: T): Promise<T>;

  /** The object isn't saved yet. Values that aren't fields of the class are ignored. */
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

  /** Called by the object's `destroy`. */
  async destroy(object: T, options?: DestroyOptions): Promise<void> {
    // `$created` marks an object that the server doesn't have yet.
    if (!object.$created) await this.$destroy(object, options);
    object.target = undefined;
    object.$fields = object.$resolved = object.$assigned = NONE;
  }
}
