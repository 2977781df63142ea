import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { type Company } from './company';

/** The price per night that a company has negotiated for a city. */
@Table(ModelRegistry.accordHotel, 'accordHotel.AccordHotel')
export class AccordHotel extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  /** In yuan. */
  @Field({ type: Types.NUMERIC(15, 2) }) accordPrice!: number | string;
  @Field({ type: Types.STRING(50) }) cityName!: string;
  @Field({ type: Types.STRING(50) }) cityCode!: string;
  companyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: Company | null;

  @Create() static create: Creates<AccordHotel>;
}
