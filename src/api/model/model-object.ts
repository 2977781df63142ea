import { type ModelCached } from './model-cached';
import { type FieldDeclaration, type IndexDeclaration, type Resolver, type TableOptions } from './table';

/** Field values by name, as they are stored or sent. */
export type Values = Record<string, unknown>;

/** Stands for "no entries" in all objects, so that ten thousand clean ones cost no records of their own. */
export const NONE: Record<string, never> = Object.freeze({});

/** A class of model objects with what its declarations say about it. */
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
  /** Leaves the parent objects alone. */
  onlyDeleteSelf?: boolean;
}

/**
 * One entity of the servers. It keeps the record that the server last sent apart from the changes made here,
 * so that `save` sends only what changed. Its fields are declared with `Field` and its relatives.
 */
export abstract class ModelObject {
  /** The store of the class. */
  static $model: ModelCached;
  /** The model's name on the wire: the class name with a small first letter. */
  static $name: string;
  /** The table name; it is also in the names of the server's change events. */
  static $modelname: string;
  static $fields: Record<string, FieldDeclaration>;
  /** The class's own fields in the order of their declaration, then the time stamps. */
  static $fieldnames: string[];
  static $options: TableOptions;
  static $indexes: IndexDeclaration[];
  /** Link name to the class whose fields this one extends. */
  static $parents: Record<string, ModelClass>;
  /** On a class with kinds: the field that tells them apart, and the class for each of its values. */
  static $typefield?: string;
  static $children?: Record<string, ModelClass>;
  static $resolvers: Resolver[];

  /** Own fields and those of the parents, each once. */
  static $getAllFieldNames(): string[] {
    const parents = Object.values(this.$parents);
    return [...new Set([this, ...parents].flatMap((type) => type.$fieldnames))];
  }

  createdAt!: Date;
  updatedAt!: Date;
  deletedAt!: Date | null;

  /** Pending changes by field name. */
  $fields: Values = NONE;
  /** What the references led to when the object was fetched, by their names. */
  $resolved: Record<string, ModelObject | null> = NONE;
  /** Objects that references were set to since the object was fetched. */
  $assigned: Record<string, ModelObject> = NONE;
  $parents: Record<string, ModelObject> = NONE;
  /** Set until the first successful save of a new object. */
  $created?: boolean;
  /** Set by a save until the server's record is known again, which may hold the new values already. Each sets its own. */
  $isUnsure?: object;

  /** @param target the record that the server last sent; gone once the object is destroyed */
  constructor(public target: Values | undefined = {}) {}

  /** Fetches what the references and the parent link lead to. Only on classes that declare any. */
  $resolve?(): Promise<this>;

  get $model(): ModelCached {
    return (this.constructor as ModelClass).$model;
  }

  get isLocal(): boolean {
    return this.$model.isLocal;
  }

  /**
   * Sends the pending changes, the parents' included. All who have fetched the object share it, so it shows them again only
   * once the server has stored them. A new one keeps what was entered also when that fails.
   */
  async save(): Promise<this> {
    const isNew = this.$created;
    await this.$model.update(this);
    // The parents' values went with a new object.
    if (!isNew || this.isLocal) {
      const links = Object.keys(this.$parents);
      await Promise.all(links.map((link) => this.saveParent(link)));
    }
    return this;
  }

  private async saveParent(link: string): Promise<void> {
    const held = this.$parents[link];
    // The object itself is saved by now: without the store's own parent, this one will do.
    const stored = held.$model.get(idOf(held) ?? idOf(this), { notRetChild: true });
    const parent = (await stored.catch(() => null)) ?? held;
    if (parent !== held && hasEntries(held.$fields)) parent.$fields = { ...parent.$fields, ...held.$fields };
    if (hasEntries(held.$fields)) await parent.save();
    this.$parents = { ...this.$parents, [link]: parent };
  }

  /** Fetches the object, and its parents, afresh. Pending changes are dropped. */
  async reload(withoutParents = false): Promise<this> {
    const parents = withoutParents ? [] : Object.values(this.$parents);
    await Promise.all([this.$model.reload(this), ...parents.map((parent) => parent.reload())]);
    return this;
  }

  // Nothing in the app uses this yet.
  /** Drops the pending changes. */
  async $reset(withParents = false): Promise<void> {
    this.$fields = NONE;
    if (withParents) for (const parent of Object.values(this.$parents)) parent.$fields = NONE;
  }

  async destroy(options?: DestroyOptions): Promise<void> {
    const parents = options?.onlyDeleteSelf ? [] : Object.values(this.$parents);
    await Promise.all([...parents.map((parent) => parent.destroy(options)), this.$model.destroy(this, options)]);
  }

  /** For classes that check their values. */
  validate(): void {}

  toJSON(): Values {
    const json: Values = {};
    for (const name of (this.constructor as ModelClass).$fieldnames) json[name] = jsonOf((this as Values)[name]);
    return json;
  }
}

/** Classes declare their own `id`, and not all have one. */
export function idOf(object: ModelObject): string | undefined {
  return (object as { id?: string }).id;
}

/** The pending changes that differ from a record. */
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
