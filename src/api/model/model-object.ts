import { type FieldDeclaration, type IndexDeclaration, type Resolver, type TableOptions } from './table';
import { type ModelCached } from './model-cached';

/** Field values as they are stored or sent. */
export type Values = Record<string, unknown>;

/** Stands for "no entries" in all objects, so that ten thousand clean ones cost no records of their own. */
export const NONE: Values = Object.freeze({});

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
    const names = Object.values(this.$parents).flatMap((parent) => parent.$fieldnames);
    return [...new Set([...this.$fieldnames, ...names])];
  }

  createdAt!: Date;
  updatedAt!: Date;
  deletedAt!: Date | null;

  /** Pending changes by field name. */
  $fields: Values = NONE;
  /** What the references led to, by their names. */
  $resolved: Record<string, ModelObject | null> = NONE as Record<string, never>;
  $parents: Record<string, ModelObject> = NONE as Record<string, never>;
  /** Set until the first successful save of a new object. */
  $created?: boolean;

  constructor(public target: Values | undefined = {}) {}

  /** Fetches what the references and the parent link lead to. Only on classes that declare any. */
  $resolve?(): Promise<this>;

  get $model(): ModelCached {
    return (this.constructor as ModelClass).$model;
  }

  get isLocal(): boolean {
    return this.$model.isLocal;
  }

  /** Sends the pending changes. When that fails, they stay pending. */
  async save(): Promise<this> {
    await this.$model.update(this);
    return this;
  }

  /** Fetches the object afresh and drops its pending changes. */
  async reload(withoutParents = false): Promise<this> {
    void withoutParents;
    await this.$model.reload(this);
    return this;
  }

  /** Drops the pending changes. */
  async $reset(withParents = false): Promise<void> {
    this.$fields = NONE;
    if (withParents) for (const parent of Object.values(this.$parents)) parent.$fields = NONE;
  }

  async destroy(options?: { onlyDeleteSelf?: boolean }): Promise<void> {
    await this.$model.destroy(this, options);
  }

  /** For classes that check their values. */
  validate(): void {}

  toJSON(): Values {
    const json: Values = {};
    for (const name of (this.constructor as ModelClass).$fieldnames) {
      const value = (this as unknown as Values)[name];
      json[name] = hasJson(value) ? value.toJSON() : value;
    }
    return json;
  }
}

function hasJson(value: unknown): value is { toJSON(): unknown } {
  return typeof (value as { toJSON?: unknown } | null | undefined)?.toJSON === 'function';
}
