/*
 * Maps the invoice data of a company to a stored record; `companyId` names the owner and `company`
 * resolves to its record.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { type Company } from './company';

/** The company data printed on invoices. */
@Table(ModelRegistry.invoiceTitle, 'company.InvoiceTitle')
export class InvoiceTitle extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  companyId!: string;
  @ResolveRef({ type: Types.UUID }, ModelRegistry.company) company?: Company | null;
  @Field({ type: Types.STRING }) name!: string;
  /** The taxpayer number. */
  @Field({ type: Types.STRING }) dutyNumber!: string;
  /**
   * From here on, the contact and bank details can be null or absent, unlike `name` and
   * `dutyNumber`, so code that shows them must allow for gaps.
   */
  @Field({ type: Types.STRING }) address?: string | null;
  @Field({ type: Types.STRING }) tel?: string | null;
  @Field({ type: Types.STRING }) bankName?: string | null;
  @Field({ type: Types.STRING }) bankAccount?: string | null;

  @Create() static create: Creates<InvoiceTitle>;
}
