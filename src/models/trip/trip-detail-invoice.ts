/*
 * Describes an invoice and the state of its check. By default, a new record counts as entered by
 * hand, waits for the check and has no payment type. For an imported invoice, `supplier` and
 * `originOrderNo` lead back to the order.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, ResolveRef, Table, Types, UUIDV1 } from '@api/model';

import { type Supplier } from '../company/supplier';
import { EInvoiceSourceType, EInvoiceStatus, EPayType, type EInvoiceFeeTypes } from './invoice.enums';

/** An invoice that a traveller submitted for a trip item. Amounts are in yuan. */
@Table(ModelRegistry.tripDetailInvoice, 'tripPlan.TripDetailInvoice')
export class TripDetailInvoice extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.UUID }) tripDetailId!: string;
  @Field({ type: Types.UUID }) accountId?: string | null;
  /** The staff member who submitted the invoice. */
  @Field({ type: Types.UUID }) belongTo?: string | null;
  supplierId?: string | null;
  /** The supplier from whose order the invoice was imported. */
  @ResolveRef({ type: Types.UUID }, ModelRegistry.supplier) supplier?: Supplier | null;
  @Field({ type: Types.STRING }) orderId?: string | null;
  /** The supplier's own order number. */
  @Field({ type: Types.STRING }) originOrderNo?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: EInvoiceSourceType.MANUALLY_ADD }) sourceType!: EInvoiceSourceType;
  @Field({ type: Types.TEXT }) pictureFileId?: string | null;
  /**
   * Has no default, so handle null before looking up a label.
   */
  @Field({ type: Types.INTEGER }) type?: EInvoiceFeeTypes | null;
  /**
   * Don't test this for truthiness: the unset value -1 would count as set, and `CREDIT_PAY`, which
   * is 0, as not set.
   */
  @Field({ type: Types.INTEGER, defaultValue: EPayType.INITIAL_VALUE }) payType!: EPayType;
  @Field({ type: Types.DATE }) invoiceDateTime?: Date | null;
  /**
   * Can be a string, so convert it before adding: '12.50' + 3 gives '12.503'.
   */
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) totalMoney!: number | string;
  @Field({ type: Types.TEXT }) remark?: string | null;
  /**
   * `AUDIT_FAIL` is -1 and therefore truthy, like `AUDIT_PASS`. Compare with the enum.
   */
  @Field({ type: Types.INTEGER, defaultValue: EInvoiceStatus.WAIT_AUDIT }) status!: EInvoiceStatus;
  @Field({ type: Types.TEXT }) auditRemark?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: 0 }) times!: number;
  @Field({ type: Types.DATE }) approveAt?: Date | null;
  @Field({ type: Types.NUMERIC(15, 2), defaultValue: 0 }) serviceFee!: number | string;
  @Field({ type: Types.STRING }) premiumReason?: string | null;
  @Field({ type: Types.STRING }) premiumRuleId?: string | null;

  @Create() static create: Creates<TripDetailInvoice>;
}
