/*
 * Lists two pages for the workshop with parameters that are looked up from existing records when
 * their functions run. One finds a trip of the current member with rejected invoices, the other
 * takes the first importable supplier.
 */
import { inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { currentMember } from '@app/services/current-member';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { line } from '@workshop/line';
import { bindSupplierPage, makeExpensePage } from './pages';
import { SuppliersService } from './suppliers/suppliers.service';

async function aFailedTrip() {
  const { staff } = await currentMember();
  const where = { belongTo: staff.id, auditStatus: EAuditStatus.INVOICE_NOT_PASS };
  const [plan] = await ModelRegistry.tripPlan.find({ where });
  // Without such a trip, the id is an empty string.
  return { tripId: plan?.id ?? '' };
}

async function aSupplier() {
  // `inject` runs before the first `await`, while the caller's injection context still exists. The
  // list must contain a supplier, because destructuring needs a first element.
  const [{ id }] = await inject(SuppliersService).importable();
  return { id: { id } };
}

export const lines = [
  line('未通过的票据', makeExpensePage, { params: aFailedTrip, mobile: '13800000002' }),
  // The app itself only opens this page if no login for the supplier is stored.
  line('绑定或解绑供应商', bindSupplierPage, { params: aSupplier, as: 'modal' }),
];
