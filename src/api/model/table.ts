import { snakeCase } from '@shared/key-case';
import { registerClass } from '../rpc/wire';
import { type FieldType } from './field-types';
import { idOf, type ModelClass, ModelObject, NONE, type Values } from './model-object';
import { ModelRemoteOld } from './model-remote';
import { type ModelSlot } from './registry';

/*
 * The declarations that describe an entity class. A complete example is `src/models/company/department.ts`.
 */

type Scalar = string | number | boolean | null;

interface FieldOptions {
  type: FieldType;
  /** A value, or what makes one for each new object: `() => []`, `UUIDV1`. The primary key never gets it. */
  defaultValue?: Scalar | (() => unknown);
}

export interface FieldDeclaration extends Omit<FieldOptions, 'type'> {
  type: FieldType | 'timestamp';
  primaryKey?: true;
  /** Column name. */
  field: string;
}

export interface IndexDeclaration {
  fields: string[];
  unique?: boolean;
}

/** How the servers keep the table. */
export interface TableOptions {
  schema?: string;
  timestamps: true;
  paranoid: true;
  underscored: true;
  underscoredAll: true;
}

/** Fetches what one reference of the object leads to, and keeps it there. */
export type Resolver = (object: ModelObject) => Promise<void>;

type ClassDecorator = (type: ModelClass) => void;
type MemberDecorator = (owner: object, name: string, member?: PropertyDescriptor) => void;

/** Makes a new, unsaved object with its defaults: `@Create() static create: Creates<Department>`. */
export type Creates<T> = (values?: Partial<T>) => T;

/** The stored fields of a class, as far as types can tell them from references and methods. */
type FieldsOf<T> = {
  [
    K in Exclude<keyof T, keyof ModelObject | 'id'> as NonNullable<T[K]> extends
      ModelObject | ((...args: never) => unknown)
      ? never
      : K
  ]: T[K];
};

/** Base of a class declared with `TableExtends`: it offers the parent's fields too. */
export function KindOf<P extends ModelObject, B extends typeof ModelObject = typeof ModelObject>(base?: B) {
  return (base ?? ModelObject) as unknown as Omit<B, 'prototype'> &
    (new (target?: Values) => InstanceType<B> & FieldsOf<P>);
}

/**
 * Names the class's slot in `ModelRegistry` and, as "schema.Table", its table. Both are literal, since class
 * names don't survive the production build. `className` is needed where the table is named otherwise.
 */
export function Table(slot: ModelSlot, declaredName: string, className?: string): ClassDecorator {
  return (type) => {
    describe(type);
    for (const stamp of ['createdAt', 'updatedAt', 'deletedAt']) declareField(type.prototype, stamp, 'timestamp');

    const dot = declaredName.indexOf('.');
    const table = declaredName.slice(dot + 1);
    const name = className ?? table;
    type.$model = slot;
    type.$name = name[0].toLowerCase() + name.slice(1);
    type.$modelname = table;
    type.$options = { timestamps: true, paranoid: true, underscored: true, underscoredAll: true };
    if (dot > 0) type.$options.schema = snakeCase(declaredName.slice(0, dot));

    // Until `ModelsService` gives the slot its store, and where it has none, objects can be made but not sent.
    slot.setTarget(new ModelRemoteOld(type));

    const tag = `API.${table}`;
    registerClass(
      type,
      tag,
      ({ target }) => ({ ...target, __class: tag }),
      ({ __class, ...target }) => new type(target),
    );
  };
}

/** An index of the table over one or more fields. */
export function TableIndex(fields: string | string[], options: { unique?: boolean } = {}): ClassDecorator {
  return (type) => {
    // What a class decorator gives back would take the place of the class.
    describe(type).$indexes.push({ ...options, fields: [fields].flat().map(snakeCase) });
  };
}

/**
 * The class extends the records of another one, with which it shares its ids. With a type field, it is the kind
 * of those whose field has one of the values. Stands above `Table`; the class derives from `KindOf`.
 */
export function TableExtends(
  parent: ModelClass,
  link: string,
  typeField?: string,
  values?: Scalar | Scalar[],
): ClassDecorator {
  return (type) => {
    if (!Object.hasOwn(type, '$model')) throw new Error('TableExtends before Table');
    type.$parents[link] = parent;
    if (typeField) {
      parent.$typefield = typeField;
      parent.$children = { ...parent.$children, ...Object.fromEntries([values].flat().map((value) => [value, type])) };
    }
    for (const name of parent.$fieldnames) {
      if (!(name in type.prototype)) define(type.prototype, name, parentAccess(link, name));
    }
    addResolver(type, async (object) => {
      const found = await parent.$model.get(idOf(object), { notRetChild: true });
      if (found) object.$parents = { ...object.$parents, [link]: found };
    });
  };
}

/** On `static create`: makes a new, unsaved object of the class. */
export function Create(): MemberDecorator {
  return (type, name) => {
    define(type, name, { value: (values?: Values) => (type as ModelClass).$model.create(values), writable: true });
  };
}

/** A stored field: `@Field({ type: Types.STRING(50) }) name!: string`. */
export function Field(options: FieldOptions): MemberDecorator {
  return (owner, name) => declareField(owner, name, options.type, options.defaultValue);
}

/**
 * An object that another store holds under the id in the field "…Id", fetched together with this one. Declare
 * that field's type beside it, without a decorator: `companyId!: string`.
 */
export function ResolveRef(options: FieldOptions, slot: ModelSlot, idField?: string): MemberDecorator {
  return (owner, name) => {
    const field = idField ?? `${name}Id`;
    declareField(owner, field, options.type, options.defaultValue);
    define(owner, name, referenceAccess(name, field));
    addResolver(owner.constructor as ModelClass, async (object) => {
      const id = (object as unknown as Record<string, string>)[field];
      const found = await slot.getAlone(id);
      object.$resolved = { ...object.$resolved, [name]: found };
    });
  };
}

/**
 * On a method `getSomething(id?)`: the stored field is "somethingId", the body fetches the object and runs only
 * when there is an id. An empty method `setSomething` beside it stores the id of the object it is given.
 */
export function Reference(options: FieldOptions, idField?: string): MemberDecorator {
  return (owner, name, method) => {
    const field = idField ?? `${name[3].toLowerCase()}${name.slice(4)}Id`;
    declareField(owner, field, options.type, options.defaultValue);
    const fetch = method!.value as (id: unknown) => unknown;
    method!.value = async function (this: Values) {
      return this[field] ? fetch.call(this, this[field]) : null;
    };
    const setter = `set${name.slice(3)}`;
    if (Object.hasOwn(owner, setter)) {
      const value = function (this: Values, object: ModelObject) {
        this[field] = idOf(object);
      };
      define(owner, setter, { value, writable: true });
    }
  };
}

/** The class, with room for what its own declarations say; that of a base class is not its own. */
function describe(type: ModelClass): ModelClass {
  if (!Object.hasOwn(type, '$fields')) {
    Object.assign(type, { $fields: {}, $fieldnames: [], $indexes: [], $parents: {}, $resolvers: [] });
  }
  return type;
}

function declareField(
  owner: object,
  name: string,
  type: FieldDeclaration['type'],
  defaultValue?: FieldOptions['defaultValue'],
): void {
  const { $fields, $fieldnames } = describe(owner.constructor as ModelClass);
  if (!$fields[name]) $fieldnames.push(name);
  $fields[name] = {
    type,
    defaultValue,
    // The app starts with a thousand of them, and few are ever read.
    get field() {
      return snakeCase(name);
    },
  };
  if (name === 'id') $fields[name].primaryKey = true;
  define(owner, name, fieldAccess(name));
}

function addResolver(type: ModelClass, resolver: Resolver): void {
  describe(type).$resolvers.push(resolver);
  type.prototype.$resolve = async function () {
    await Promise.all(type.$resolvers.map((resolve) => resolve(this)));
    return this;
  };
}

function define(owner: object, name: string, member: PropertyDescriptor & ThisType<ModelObject>): void {
  Object.defineProperty(owner, name, { ...member, configurable: true });
}

/** A stored field. Screens read fields all the time, so reading makes nothing new. */
function fieldAccess(name: string): PropertyDescriptor & ThisType<ModelObject> {
  return {
    get() {
      const changes = this.$fields;
      return changes !== NONE && name in changes ? changes[name] : this.target?.[name];
    },
    set(value: unknown) {
      if (value !== this.target?.[name] || this.$isUnsure) {
        if (this.$fields === NONE) this.$fields = {};
        this.$fields[name] = value;
      } else if (this.$fields !== NONE) delete this.$fields[name];
    },
  };
}

/** A field that the parent object holds. */
function parentAccess(link: string, name: string): PropertyDescriptor & ThisType<ModelObject> {
  return {
    get() {
      return (this.$parents[link] as unknown as Values | undefined)?.[name];
    },
    set(value: unknown) {
      const parent = this.$parents[link] as unknown as Values | undefined;
      if (parent) parent[name] = value;
    },
  };
}

/** The object that belongs to the id field as it is now; nothing when that one has not been fetched. */
function referenceAccess(name: string, field: string): PropertyDescriptor & ThisType<ModelObject> {
  return {
    get() {
      const id = (this as unknown as Values)[field];
      const assigned = this.$assigned[name];
      if (assigned && idOf(assigned) === id) return assigned;
      const resolved = this.$resolved[name];
      return resolved && idOf(resolved) !== id ? undefined : resolved;
    },
    set(object: ModelObject | null | undefined) {
      if (!object) return;
      (this as unknown as Values)[field] = idOf(object);
      this.$assigned = { ...this.$assigned, [name]: object };
    },
  };
}
