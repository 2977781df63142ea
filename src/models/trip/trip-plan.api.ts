/** The operations that load, save and delete trip plans are in `entity-table.ts` instead. */
export interface TripPlanApi {
  cancelTripPlan(params: { id: string; remark?: string }): Promise<unknown>;
  /** Submits the trip's invoices to the company. */
  commitTripPlan(params: { id: string; staffId?: string }): Promise<unknown>;
  completeTrip(params: { id: string }): Promise<unknown>;
  /** Emails the expense report. Throws `EMAIL_EMPTY` if the user has no activated email address. */
  makeSpendReport(params: { tripPlanId: string; version: 2 }): Promise<unknown>;
  getOddBudget(params: { id: string }): Promise<unknown>;
  getTripPlanSave(params: { accountId: string }): Promise<unknown>;
  /** The number of the user's trips, and the yuan saved on them. */
  statisticTripBudget(params: { isStaff: true }): Promise<{ planTripNum?: number; savedMoney?: number }>;
  uploadInvoice(params: { tripDetailId: string; pictureFileId: string }): Promise<unknown>;
  auditPlanInvoice(params: { id?: string; [field: string]: unknown }): Promise<unknown>;
  /** Imports a supplier's orders into a trip item. `failed` has the ids of the orders that couldn't be imported. */
  relateOrders(params: {
    detailId: string;
    orderIds: string[];
    supplierId: string;
  }): Promise<{ success: string[]; failed: string[] }>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    tripPlan: TripPlanApi;
  }
}
