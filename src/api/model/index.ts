/* The model layer: entity classes, their declarations and their stores. */
export * from './enums';
export * from './field-types';
export { type GetOptions, type ModelCached, type Query } from './model-cached';
export { type ModelClass, ModelObject, type Values } from './model-object';
export * from './pager';
export * from './registry';
export * from './remote-call';
export { Create, type Creates, Field, KindOf, Reference, ResolveRef, Table, TableExtends, TableIndex } from './table';
