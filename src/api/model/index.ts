/* The classes of the servers' records, their decorators, and the stores that load and save them. */
export { CacheFactory } from './cache-factory';
export * from './enums';
export * from './field-types';
export { ModelCached, type Query } from './model-cached';
export { type DestroyOptions, type ModelClass, ModelObject, type Values } from './model-object';
export { ModelRemoteOld, type RemoteEntity } from './model-remote';
export { Pager } from './pager';
export * from './registry';
export { LocalCall, RemoteCall, RemoteLookup } from './remote-call';
export { Create, type Creates, Field, KindOf, Reference, ResolveRef, Table, TableExtends, TableIndex } from './table';
export { ConvertTimeToDeptTz } from './time-zone';
