import { type ModelCached } from './model-cached';
import { type FieldDeclaration, type IndexDeclaration, type Resolver, type TableOptions } from './table';

/** Field values by name, as they are stored or sent. */
export type Values = Record<string, unknown>;

/** All objects without changes share this empty record, which saves memory. */
export const NONE: Record<string, never> = Object.freeze({});

/** An entity class, with the data that its decorators collect. */
export interface ModelClass<T extends ModelObject = ModelObject> {
  new (target?: Values): T;
  readonly prototype: T;
  $model: ModelCached;
  $name: string;
  $modelname: string;
  $fields: Record<string, FieldDeclaration>;
  $fieldnames: string[];
  $options: TableOptions;
  $indexes: IndexDeclaration[];
  $parents: Record<string, ModelClass>;
  $typefield?: string;
  $children?: Record<string, ModelClass>;
  $resolvers: Resolver[];
  $getAllFieldNames(): string[];
}

export interface DestroyOptions {
  /** Keeps the parent objects. */
  onlyDeleteSelf?: boolean;
}

/**
 * Base class of all entities. An object keeps the server's record apart from changes in the app, so `save` sends only
 * the changes.
 */
export abstract class ModelObject {
  /** Loads and saves the objects of this class. */
  static $model: ModelCached;
  /** The model's name in messages to the servers: the class name with a small first letter. */
  static $name: string;
  /** The table name, which is also part of the names of the server's change events. */
  static $modelname: string;
  static $fields: Record<string, FieldDeclaration>;
  /** The class's own fields in the order of their declaration, then the time stamps. */
  static $fieldnames: string[];
  static $options: TableOptions;
  static $indexes: IndexDeclaration[];
  /** The parent classes whose fields this class also has. Each key is the `link` passed to `TableExtends`. */
  static $parents: Record<string, ModelClass>;
  /** The field that names the subtype. `$children` has the class for each value of this field. */
  static $typefield?: string;
  static $children?: Record<string, ModelClass>;
  static $resolvers: Resolver[];

  static $getAllFieldNames(): string[] {
    const parents = Object.values(this.$parents);
    return [...new Set([this, ...parents].flatMap((type) => type.$fieldnames))];
  }

  createdAt!: Date;
  updatedAt!: Date;
  deletedAt!: Date | null;

  /** Unsaved changes, by field name. */
  $fields: Values = NONE;
  /** Referenced objects that were loaded together with this object, by the name of the reference. */
  $resolved: Record<string, ModelObject | null> = NONE;
  /** Referenced objects that the app has set since the load, by the name of the reference. */
  $assigned: Record<string, ModelObject> = NONE;
  $parents: Record<string, ModelObject> = NONE;
  /** True until a new object has been saved. */
  $created?: boolean;
  /**
   * Set from the start of a save until it is clear which values the server holds. Each save sets a new object, so the
   * answer to an older request can't reset this field.
   */
  $isUnsure?: object;

  /** @param target the record that the server last sent; undefined after the object was destroyed */
  constructor(public target: Values | undefined = {}) {}

  /** Loads the referenced objects and the parent objects. Undefined for classes that have neither. */
  $resolve?(): Promise<this>;

  get $model(): ModelCached {
    return (this.constructor as ModelClass).$model;
  }

  get isLocal(): boolean {
    return this.$model.isLocal;
  }

  /**
   * Also saves the parent objects. An existing object shows its old values until the server has stored the new ones,
   * because all pages share it. If the save fails, only a new object keeps its changes.
   */
  async save(): Promise<this> {
    const isNew = this.$created;
    await this.$model.update(this);
    // For a new object, the parents' values were already sent together with its own.
    if (!isNew || this.isLocal) {
      const links = Object.keys(this.$parents);
      await Promise.all(links.map((link) => this.saveParent(link)));
    }
    return this;
  }

  private async saveParent(link: string): Promise<void> {
    const held = this.$parents[link];
    // Save the parent object that all pages share. If it can't be loaded, save the copy that this object holds.
    const stored = held.$model.get(idOf(held) ?? idOf(this), { notRetChild: true });
    const parent = (await stored.catch(() => null)) ?? held;
    if (parent !== held && hasEntries(held.$fields)) parent.$fields = { ...parent.$fields, ...held.$fields };
    if (hasEntries(held.$fields)) await parent.save();
    this.$parents = { ...this.$parents, [link]: parent };
  }

  /** Unsaved changes are lost. */
  async reload(withoutParents = false): Promise<this> {
    const parents = withoutParents ? [] : Object.values(this.$parents);
    await Promise.all([this.$model.reload(this), ...parents.map((parent) => parent.reload())]);
    return this;
  }

  // Nothing in the app uses this yet.
  /** Discards unsaved changes. */
  async $reset(withParents = false): Promise<void> {
    this.$fields = NONE;
    if (withParents) for (const parent of Object.values(this.$parents)) parent.$fields = NONE;
  }

  async destroy(options?: DestroyOptions): Promise<void> {
    const parents = options?.onlyDeleteSelf ? [] : Object.values(this.$parents);
    await Promise.all([...parents.map((parent) => parent.destroy(options)), this.$model.destroy(this, options)]);
  }

  /** Overridden by classes that check their values. */
  validate(): void {}

  toJSON(): Values {
    const json: Values = {};
    for (const name of (this.constructor as ModelClass).$fieldnames) json[name] = jsonOf((this as Values)[name]);
    return json;
  }
}

/** Each class declares its own `id`, and some classes have none. */
export function idOf(object: ModelObject): string | undefined {
  return (object as { id?: string }).id;
}

/** The unsaved changes that differ from `record`. */
export function changesOf({ $fields }: ModelObject, record: Values = NONE): Values {
  const changes = Object.entries($fields).filter(([name, value]) => value !== record[name]);
  return changes.length ? Object.fromEntries(changes) : NONE;
}

export function hasEntries(values: Values): boolean {
  for (const _ in values) return true;
  return false;
}

function jsonOf(value: unknown): unknown {
  const own = value as { toJSON?: () => unknown } | null | undefined;
  return typeof own?.toJSON === 'function' ? own.toJSON() : value;
}
