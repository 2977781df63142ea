import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';

/** A change of `scoreRatio`, the share of saved money that travellers get as coins. */
@Table(ModelRegistry.companyScoreRatioChange, 'company.CompanyScoreRatioChange')
export class CompanyScoreRatioChange extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.DOUBLE }) oldScoreRatio?: number | null;
  @Field({ type: Types.DOUBLE }) newScoreRatio?: number | null;
  @Field({ type: Types.TEXT, defaultValue: '' }) operator!: string;

  @Create() static create: Creates<CompanyScoreRatioChange>;
}
