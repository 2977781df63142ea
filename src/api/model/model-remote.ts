import { ERR } from '../errors';
import { API } from '../rpc/client';
import { onlyLook, type RemoteModule } from '../rpc/remote-call';
import { Cache } from './cache-factory';
import { type Found, type GetOptions, ModelCached, type Query } from './model-cached';
import { idOf, type ModelClass, type ModelObject, type Values } from './model-object';

/**
 * The server module that stores the records of a class. `funcs` names the module's operations for get, find, create,
 * update and delete, in this order.
 */
export interface RemoteEntity {
  modname: string;
  /** Null for each operation that the module doesn't have. Nulls at the end may be missing. */
  funcs: readonly (string | null)[];
}

/** Loads a cached object again when the server announces that it has changed. */
export class ModelRemoteOld<T extends ModelObject = ModelObject> extends ModelCached<T> {
  override readonly isLocal = false;

  constructor(
    type: ModelClass<T>,
    private readonly remote: RemoteEntity = { modname: '', funcs: [] },
    cache = new Cache<T | Promise<T | null>>(),
  ) {
    super(type, cache);
    onlyLook(remote.modname, remote.funcs.slice(0, 2));
  }

  protected async $get(id: string, _options?: GetOptions): Promise<T | null | undefined> {
    // Without an operation for `get`, no object can be loaded.
    if (!this.remote.funcs[0]) return null;
    const object = await this.call<T | null | undefined>(0, { id });
    this.follow(id);
    return object;
  }

  async $find(query: Query): Promise<Found> {
    return this.call(1, query);
  }

  protected async $update(object: T, changes: Values): Promise<Values> {
    const values = { ...changes };
    // JSON leaves out undefined, so an emptied field would keep its value on the server.
    for (const name in values) values[name] ??= null;

    const { $created } = object;
    const stored = await this.call<T | undefined>(
      $created ? 2 : 3,
      $created ? values : { id: idOf(object), ...values },
    );
    if (!stored?.target) throw ERR.DATA_NOT_EXIST();
    if ($created) this.follow(idOf(stored));
    return stored.target;
  }

  protected $destroy(object: T): Promise<unknown> {
    return this.call(4, { id: idOf(object) });
  }

  private async call<R>(operation: number, argument: unknown): Promise<R> {
    const name = this.remote.funcs[operation];
    if (!name) throw ERR.NOT_IMPLEMENTED();
    // The module's name comes from the table of entities at runtime, so TypeScript can't check it.
    const module: RemoteModule = API.module(this.remote.modname as never);
    return module[name](argument) as Promise<R>;
  }

  /**
   * Loads the object again whenever the server announces a change, while the object is in the cache. `API` adds only
   * one listener for each event, even after several calls.
   */
  private follow(id: string | undefined): void {
    const event = `modelUpdated:${this.$class.$modelname}:${id}`;
    API.addEventListener(
      event,
      () => this.refreshCached(id!),
      () => !!this.getCached(id!),
    );
  }

  private async refreshCached(id: string): Promise<void> {
    const object = await Promise.resolve(this.getCached(id)).catch(() => null);
    if (object) await this.refresh(object);
  }
}
