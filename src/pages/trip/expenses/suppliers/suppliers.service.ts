import { Injectable } from '@angular/core';
import { ERR } from '@api/errors';
import { ModelRegistry } from '@api/model';
import { API } from '@api/rpc/client';
import { currentMember } from '@app/services/current-member';
import { ESupplierType } from '@models/company/company.enums';
import { type Supplier } from '@models/company/supplier';
import { type Staff } from '@models/staff/staff';
import { StaffSupplierInfo } from '@models/staff/staff-supplier-info';

export interface SupplierLogin {
  userName: string;
  pwd: string;
}

/** `alreadyBind` is the stored login for the supplier, or null. */
export interface Binding {
  staff: Staff;
  supplier: Supplier;
  alreadyBind: StaffSupplierInfo | null;
}

/** The external suppliers whose orders the server can read, and the user's logins there. */
@Injectable({ providedIn: 'root' })
export class SuppliersService {
  importable(): Promise<Supplier[]> {
    return API.module('company').getSuppliers({ companyId: null, type: ESupplierType.SYSTEM_CAN_IMPORT });
  }

  async withBindings(): Promise<{ supplier: Supplier; isBind: boolean }[]> {
    const { staff } = await currentMember();
    const [logins, suppliers] = await Promise.all([
      ModelRegistry.staffSupplierInfo.find({ where: { staffId: staff.id } }),
      this.importable(),
    ]);
    return suppliers.map((supplier) => ({
      supplier,
      isBind: logins.some((login) => login?.supplierId === supplier.id),
    }));
  }

  async bindingAt(supplierId: string): Promise<Binding> {
    const { staff } = await currentMember();
    const [alreadyBind, supplier] = await Promise.all([
      staff.getOneStaffSupplierInfo({ supplierId }),
      ModelRegistry.supplier.get(supplierId),
    ]);
    if (!supplier) throw ERR.DATA_NOT_EXIST();
    return { staff, supplier, alreadyBind };
  }

  async accepts({ staff, supplier }: Binding, { userName, pwd }: SupplierLogin): Promise<boolean> {
    return !!(await staff.checkStaffSupplierInfo({ supplierId: supplier.id, userName, pwd }));
  }

  /** Looks for a stored login first, because the user may have changed it on another device. */
  async bind({ staff, supplier }: Binding, { userName, pwd }: SupplierLogin): Promise<void> {
    const stored = await staff.getOneStaffSupplierInfo({ supplierId: supplier.id });
    const record = stored ?? StaffSupplierInfo.create();
    Object.assign(record, { loginInfo: JSON.stringify({ userName, pwd }), supplier, staff });
    await record.save();
  }
}
