import { DestroyRef, inject, Injectable } from '@angular/core';
import { CacheFactory, initModels, type ModelCached, type ModelObject, ModelRemoteOld } from '@api/model';
import { API } from '@api/rpc/client';
import { onlyLook } from '@api/rpc/remote-call';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { type EntityName, entityTable } from './entity-table';
import { lookups } from './lookups';
import { type AnyTripDetail } from './trip/trip-detail';

type Stores = { readonly [Name in EntityName]: ModelCached<InstanceType<(typeof entityTable)[Name]['type']>> };

/** Declares the stores as members, such as `Models.tripPlan.get(id)`. */
const WithStores = class {} as new () => Stores;

/**
 * The stores of all entities, which are also in `ModelRegistry`. They are emptied before each new connection to the
 * servers, and when the user or the company changes.
 */
@Injectable({ providedIn: 'root' })
export class ModelsService extends WithStores {
  private readonly stores: ModelCached[];

  constructor() {
    super();
    const caches = inject(CacheFactory);
    const stores = Object.entries(entityTable).map(([name, entity]) => {
      const cache = entity.type.$modelname;
      caches.get(cache)?.destroy();
      return [name, new ModelRemoteOld<ModelObject>(entity.type, entity, caches.createCache(cache))] as const;
    });
    Object.assign(this, Object.fromEntries(stores));
    initModels(Object.fromEntries(stores));
    this.stores = stores.map(([, store]) => store);
    for (const [module, operations] of Object.entries(lookups)) onlyLook(module, operations);

    API.beforeConnect(() => this.clearCache());
    inject(EventBus).subscribe(identityChanged, () => this.clearCache(), inject(DestroyRef));
  }

  clearCache(): void {
    for (const store of this.stores) store.clearCache();
  }

  /** Removes the trip, its items and all invoices from the cache. */
  forgetTrip(tripPlanId: string): void {
    this.tripPlan.forget(({ id }) => id === tripPlanId);
    const kinds = [this.tripDetailTraffic, this.tripDetailHotel, this.tripDetailSubsidy, this.tripDetailSpecial];
    for (const store of [this.tripDetail, ...kinds] as ModelCached<AnyTripDetail>[]) {
      store.forget((item) => item.tripPlanId === tripPlanId);
    }
    this.tripDetailInvoice.clearCache();
  }
}
