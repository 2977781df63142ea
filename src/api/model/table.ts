import { snakeCase } from '@shared/key-case';
import { registerClass } from '../rpc/wire';
import { type FieldType } from './field-types';
import { idOf, type ModelClass, ModelObject, NONE, type Values } from './model-object';
import { ModelRemoteOld } from './model-remote';
import { type ModelSlot } from './registry';

/* The decorators that describe an entity class. A complete example is `src/models/company/department.ts`. */

type Scalar = string | number | boolean | null;

interface FieldOptions {
  type: FieldType;
  /**
   * A function such as `() => []` creates a value for each new object. Ignored for the primary key, which the server
   * sets.
   */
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

export interface TableOptions {
  schema?: string;
  timestamps: true;
  paranoid: true;
  underscored: true;
  underscoredAll: true;
}

/** Loads one referenced object into the object that refers to it. */
export type Resolver = (object: ModelObject) => Promise<void>;

type ClassDecorator = (type: ModelClass) => void;
type MemberDecorator = (owner: object, name: string, member?: PropertyDescriptor) => void;

/** Makes a new, unsaved object with default values: `@Create() static create: Creates<Department>`. */
export type Creates<T> = (values?: Partial<T>) => T;

/** The stored fields of a class, without its references and methods. */
type FieldsOf<T> = {
  [
    K in Exclude<keyof T, keyof ModelObject | 'id'> as NonNullable<T[K]> extends
      ModelObject | ((...args: never) => unknown)
      ? never
      : K
  ]: T[K];
};

/** The base class for a class with `TableExtends(P, …)`, so that TypeScript also knows the fields of `P`. */
export function KindOf<P extends ModelObject, B extends typeof ModelObject = typeof ModelObject>(base?: B) {
  return (base ?? ModelObject) as unknown as Omit<B, 'prototype'> &
    (new (target?: Values) => InstanceType<B> & FieldsOf<P>);
}

/**
 * Connects a class with its entry in `ModelRegistry`, and with its table, such as "library.Shelf". `className` is only
 * needed if the class and the table have different names. Pass names as literal texts, because production builds
 * shorten class names.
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

    // Until `ModelsService` sets the real store, this store can only create objects.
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

export function TableIndex(fields: string | string[], options: { unique?: boolean } = {}): ClassDecorator {
  return (type) => {
    // A class decorator must not return anything, because its result would replace the class.
    describe(type).$indexes.push({ ...options, fields: [fields].flat().map(snakeCase) });
  };
}

/**
 * For a class that adds fields to `parent`. Each object has a record in the parent's table and one in the class's own
 * table, with the same id. This class is used for the parent records whose `typeField` has one of the `values`. Put
 * this decorator above `Table`, and derive the class from `KindOf`.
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

/** Implements `static create`, which makes a new, unsaved object. */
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
 * A reference to an object that is loaded together with this one, by the id in the field "…Id". Also declare the id
 * field, without a decorator: `companyId!: string`.
 */
export function ResolveRef(options: FieldOptions, slot: ModelSlot, idField?: string): MemberDecorator {
  return (owner, name) => {
    const field = idField ?? `${name}Id`;
    declareField(owner, field, options.type, options.defaultValue);
    define(owner, name, referenceAccess(name, field));
    addResolver(owner.constructor as ModelClass, async (object) => {
      const id = (object as unknown as Record<string, string>)[field];
      const found = await slot.getWithoutReferences(id);
      object.$resolved = { ...object.$resolved, [name]: found };
    });
  };
}

/**
 * Declares the field "somethingId" for a method `getSomething(id?)` that loads a referenced object. The method gets the
 * value of this field, or returns null if the field is empty. If the class has a method `setSomething`, the decorator
 * makes it store the id of the given object.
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

/** Gives the class its own `$fields` and so on, so that its decorators don't change those of the base class. */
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
    // A getter, because the app has about a thousand fields and reads few column names.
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

/** Templates read fields very often, so the getter creates no objects. */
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

/** A field whose value is stored in the parent object. */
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

/** The referenced object. Undefined if the object with the current id isn't loaded. */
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
