import { inject } from '@angular/core';
import { ModelsService } from '@models/models.service';
import { TravelRoute } from '@models/recommendation/travel-route';
import { errorText } from '@shared/error-text';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { type RouteRecord } from '../solutions';

/** Stores offers on the server, because the user can only book stored ones. Needs an injection context. */
export class StoredRoutes {
  private readonly store = inject(ModelsService).travelRoute;
  private readonly msgbox = inject(MsgboxService);
  /** The ids of created `TravelRoute` records, by the id of their offer. */
  private readonly created = new Map<string, string>();

  /**
   * The ids of the offers' `TravelRoute` records. Creates missing records. If that fails, shows the error and returns
   * the offer's id.
   */
  async idsOf(offers: readonly RouteRecord[]): Promise<string[]> {
    const ids: string[] = [];
    for (const offer of offers) ids.push(this.created.get(offer.id) ?? (await this.findOrCreate(offer)));
    return ids;
  }

  private async findOrCreate({ id, step, approveId, type, budgetId, route }: RouteRecord): Promise<string> {
    // If this request fails, a record is created anyway, because a second copy does no harm.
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
