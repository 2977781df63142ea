/** What the server's module `tripPlan` offers beside the stores' operations. */
export interface TripPlanApi {
  cancelTripPlan(params: { id: string; remark?: string }): Promise<unknown>;
  /** Hands the invoices in for audit. */
  commitTripPlan(params: { id: string; staffId?: string }): Promise<unknown>;
  completeTrip(params: { id: string }): Promise<unknown>;
  /** E-mails the report; refused with `EMAIL_EMPTY` to who has no activated address. */
  makeSpendReport(params: { tripPlanId: string; version: 2 }): Promise<unknown>;
  getOddBudget(params: { id: string }): Promise<unknown>;
  getTripPlanSave(params: { accountId: string }): Promise<unknown>;
  /** How often the staff member has travelled, and what that has saved, in yuan. */
  statisticTripBudget(params: { isStaff: true }): Promise<{ planTripNum?: number; savedMoney?: number }>;
  uploadInvoice(params: { tripDetailId: string; pictureFileId: string }): Promise<unknown>;
  auditPlanInvoice(params: { id?: string; [field: string]: unknown }): Promise<unknown>;
  /** Takes a supplier's orders over into a trip detail; tells which ones it could not take. */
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
