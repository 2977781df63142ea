/*
 * Maps the log of agency operations to its server record. An entry can name the agency, the user
 * who acted, and the company or staff member concerned.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

import { type EAgencyOperateType } from './agency.enums';

/** An action of an agency user for a client company. */
@Table(ModelRegistry.agencyOperateLog, 'agency.AgencyOperateLog')
export class AgencyOperateLog extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** The agency user who acted. */
  @Field({ type: Types.UUID }) agency_userId?: string | null;
  @Field({ type: Types.STRING, defaultValue: '' }) remark!: string;
  /**
   * These ids and `type` have no default, unlike `remark`, so code that reads them must expect
   * null or undefined.
   */
  @Field({ type: Types.UUID }) agencyId?: string | null;
  @Field({ type: Types.UUID }) companyId?: string | null;
  @Field({ type: Types.UUID }) staffId?: string | null;
  @Field({ type: Types.INTEGER }) type?: EAgencyOperateType | null;

  @Create() static create: Creates<AgencyOperateLog>;
}
