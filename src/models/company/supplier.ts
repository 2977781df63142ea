import {
  Create,
  type Creates,
  Field,
  ModelObject,
  ModelRegistry,
  RemoteCall,
  ResolveRef,
  Table,
  Types,
  UUIDV1,
  type Values,
} from '@api/model';

import { type Company } from './company';
import { ESupplierType } from './company.enums';

/** A seller of flights, trains or hotels. Public suppliers serve all companies, others only one. */
@Table(ModelRegistry.supplier, 'company.Supplier')
export class Supplier extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.INTEGER, defaultValue: ESupplierType.COMPANY_CUSTOM }) type!: ESupplierType;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.STRING }) trafficBookLink?: string | null;
  @Field({ type: Types.STRING }) hotelBookLink?: string | null;
  /** The picture's file name on the server. */
  @Field({ type: Types.STRING }) logo?: string | null;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isInUse!: boolean;
  @Field({ type: Types.STRING }) supplierKey?: string | null;
  /** Not set for a public supplier. */
  companyId?: string | null;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: Company | null;

  @Create() static create: Creates<Supplier>;

  @RemoteCall() static getBookLink: (params: Values) => Promise<unknown>;
}
