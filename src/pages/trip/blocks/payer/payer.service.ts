/*
 * Finds the name to show for whoever pays for a trip. It asks for the cost centre and for the
 * department or project at the same time, then prefers the cost centre's name.
 */
import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { ModelsService } from '@models/models.service';
import { type TripQuery } from '@models/trip/trip-query';
import { EFeeCollectedType } from '@models/trip/trip.enums';
import { urlPath } from '@shared/url-path';

export type Payer = Pick<TripQuery, 'feeCollectedType' | 'feeCollected' | 'newCostCenterId'>;

@Injectable({ providedIn: 'root' })
export class PayerService {
  private readonly host = inject(HostApi);
  private readonly models = inject(ModelsService);

  /** The name of the cost centre or, without one, of the department or project. */
  async nameOf({ feeCollectedType, feeCollected, newCostCenterId }: Payer): Promise<string> {
    // Any type other than `DEPARTMENT`, even a missing one, is looked up as a project.
    const store = feeCollectedType === EFeeCollectedType.DEPARTMENT ? this.models.department : this.models.project;
    // A failed cost centre request counts as no cost centre, so the other name can still appear.
    // If the store's request fails, `nameOf` fails too.
    const [costCenter, collector] = await Promise.all([
      this.costCenter(newCostCenterId).catch(() => undefined),
      store.getWithoutReferences(feeCollected),
    ]);
    return costCenter?.name || collector?.name || '';
  }

  private async costCenter(id?: string): Promise<{ name?: string } | null> {
    // Without an id there is nothing to request.
    return id ? this.host.get(urlPath`/api/v1/costCenter/${id}`) : null;
  }
}
