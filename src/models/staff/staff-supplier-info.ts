import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types } from '@api/model';

import { type Supplier } from '../company/supplier';
import { type Staff } from './staff';

/** A staff member's login for a supplier's website, from which the server imports orders. */
@Table(ModelRegistry.staffSupplierInfo, 'staff.StaffSupplierInfo')
export class StaffSupplierInfo extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.JSONB }) loginInfo?: unknown;
  /** Whether the supplier has accepted the login. */
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isVerified!: boolean;
  staffId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.staff) staff?: Staff | null;
  supplierId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.supplier) supplier?: Supplier | null;

  @Create() static create: Creates<StaffSupplierInfo>;
}
