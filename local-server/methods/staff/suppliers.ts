import { ERR } from '@api/errors';
import { type Methods } from '../../access/operations';
import { isSupplierLogin } from '../../rules/supplier-orders';
import { staffSupplierInfos } from '../../tables/staff-records';
import { type Staff } from '../../tables/staffs';
import { supplierOrders } from '../../tables/supplier-orders';
import { tripDetailInvoices } from '../../tables/trips/invoices';

export default {
  checkStaffSupplierInfo: (_context, _staff, { userName, pwd }: { userName: string; pwd: string }) =>
    isSupplierLogin(userName, pwd),

  getOrders({ db, staff }, { id: staffId }, { supplierId }: { supplierId: string }) {
    if (staffId !== staff.id) throw ERR.FORBIDDEN();
    if (!db.table(staffSupplierInfos).count({ staffId, supplierId })) throw ERR.HAS_NOT_BIND();
    return db
      .table(supplierOrders)
      .find({ where: { staffId, supplierId }, order: ['date', 'desc'] })
      .map((order) => ({ ...order, isBind: db.table(tripDetailInvoices).count({ orderId: order.id }) > 0 }));
  },
} satisfies Methods<Staff>;
