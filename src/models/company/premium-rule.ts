import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A reason that travellers can choose for a booking over budget. */
@Table(ModelRegistry.premiumRule, 'company.PremiumRule')
export class PremiumRule extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isDefault!: boolean;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.STRING }) premiumReason!: string;

  @Create() static create: Creates<PremiumRule>;
}
