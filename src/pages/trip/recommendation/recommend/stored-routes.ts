import { inject } from '@angular/core';
import { ModelsService } from '@models/models.service';
import { TravelRoute } from '@models/recommendation/travel-route';
import { errorText } from '@shared/error-text';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { type RouteRecord } from '../solutions';

/** Only stored routes can be adopted, and the servers do not store all that they offer. Make it where `inject` works. */
export class StoredRoutes {
  private readonly store = inject(ModelsService).travelRoute;
  private readonly msgbox = inject(MsgboxService);
  /** By the id of the offer: a created route gets another, so the store would never find it by that one. */
  private readonly created = new Map<string, string>();

  /** Creates the missing ones. One that cannot be created is reported, and goes under the offer's own id. */
  async idsOf(offers: readonly RouteRecord[]): Promise<string[]> {
    const ids: string[] = [];
    for (const offer of offers) ids.push(this.created.get(offer.id) ?? (await this.findOrCreate(offer)));
    return ids;
  }

  private async findOrCreate({ id, step, approveId, type, budgetId, route }: RouteRecord): Promise<string> {
    // Also one that can't be looked up is created: a second copy does no harm.
    if (await this.store.get(id).catch(console.error)) return id;
    try {
      const stored = await TravelRoute.create({ step, approveId, type, budgetId, route }).save();
      this.created.set(id, stored.id);
      return stored.id;
    } catch (error) {
      this.msgbox.log(errorText(error));
      return id;
    }
  }
}
