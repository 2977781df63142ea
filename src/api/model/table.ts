import { type FieldType } from './field-types';
import { type ModelCached } from './model-cached';
import { type ModelClass, ModelObject, NONE, type Values } from './model-object';
import { type ModelSlot } from './registry';

/*
 * The declarations that describe an entity class. A complete example is `src/models/company/department.ts`.
 */

type Scalar = string | number | boolean | null;

export interface FieldOptions {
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
export function KindOf<P extends ModelObject>() {
  return ModelObject as unknown as Omit<typeof ModelObject, 'prototype'> &
    (new (target?: Values) => ModelObject & FieldsOf<P>);
}

/**
 * Names the class's slot in `ModelRegistry` and, as "schema.Table", its table. Both are literal, since class
 * names don't survive the production build. `name` is the class name where the table is named otherwise.
 */
export function Table(slot: ModelSlot, declaredName: string, name?: string): ClassDecorator {
  return (type) => {
    void [slot, declaredName, name, type];
  };
}

/** An index of the table over one or more fields. Stands above `Table`. */
export function TableIndex(fields: string | string[], options: { unique?: boolean } = {}): ClassDecorator {
  return (type) => {
    void [fields, options, type];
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
    void [parent, link, typeField, values, type];
  };
}

/** On `static create`: makes a new, unsaved object of the class. */
export function Create(): MemberDecorator {
  return (type, name) => {
    const make = (values?: Values) => (type as ModelClass).$model.create(values as never);
    Object.defineProperty(type, name, { value: make, configurable: true, writable: true });
  };
}

/** A stored field: `@Field({ type: Types.STRING(50) }) name!: string`. */
export function Field(options: FieldOptions): MemberDecorator {
  return (owner, name) => declareField(owner, name, options);
}

/**
 * An object that another store holds under the id in the field "…Id", fetched together with this one. Declare
 * that field's type beside it, without a decorator: `companyId!: string`.
 */
export function ResolveRef(options: FieldOptions, slot: ModelSlot, idField?: string): MemberDecorator {
  return (owner, name) => {
    declareField(owner, idField ?? name + 'Id', options);
    void slot;
  };
}

/**
 * On a method `getSomething(id?)`: the stored field is "somethingId", the body fetches the object and runs only
 * when there is an id. A method `setSomething` beside it stores the id of the object it is given.
 */
export function Reference(options: FieldOptions, idField?: string): MemberDecorator {
  return (owner, name) => declareField(owner, idField ?? name[3].toLowerCase() + name.slice(4) + 'Id', options);
}

function declareField(owner: object, name: string, options: FieldOptions): void {
  void options;
  Object.defineProperty(owner, name, fieldAccess(name));
}

function fieldAccess(name: string): PropertyDescriptor & ThisType<ModelObject> {
  return {
    configurable: true,
    enumerable: true,
    get() {
      const changes = this.$fields;
      if (changes !== NONE && name in changes) return changes[name];
      return this.target?.[name];
    },
    set(value: unknown) {
      if (value !== this.target?.[name]) {
        if (this.$fields === NONE) this.$fields = {};
        this.$fields[name] = value;
      } else if (this.$fields !== NONE) delete this.$fields[name];
    },
  };
}

export type { ModelCached };
