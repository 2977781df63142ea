import { ModelObject, ModelRegistry, type Values } from '@api/model';
import { API } from '@api/rpc/client';

import { type TripDetailInvoice } from './trip-detail-invoice';

/** A trip item has two records with the same id: a `TripDetail`, and one of a subtype. Both have these methods. */
export class TripItem extends ModelObject {
  id!: string;

  getInvoices(): Promise<(TripDetailInvoice | null)[]> {
    return ModelRegistry.tripDetailInvoice.all({ where: { tripDetailId: this.id } });
  }

  // Nothing in the app uses this yet.
  async uploadInvoice({ pictureFileId }: { pictureFileId: string }): Promise<unknown> {
    return API.module('tripPlan').uploadInvoice({ tripDetailId: this.id, pictureFileId });
  }

  // Nothing in the app uses this yet.
  async auditPlanInvoice(params: Values): Promise<unknown> {
    params['id'] = this.id;
    return API.module('tripPlan').auditPlanInvoice(params);
  }
}
