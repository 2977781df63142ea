/*
 * Models the login record of a person and gives access to the coins that belong to it. Coin
 * queries take two requests: the first turns the id of this record into the id of a coin account,
 * and the second asks for transactions by that second id. The check of the contact data runs
 * locally and reports a problem by throwing.
 */
import { ERR } from '@api/errors';
import {
  Create,
  type Creates,
  EAccountOwnerType,
  Field,
  ModelObject,
  ModelRegistry,
  Table,
  TableIndex,
  Types,
} from '@api/model';
import { API } from '@api/rpc/client';
import { CheckEmail, CheckMobile } from '@shared/checks';

import { EAccountStatus } from './staff.enums';

/** A login account. The person has a staff record in each of their companies. */
@TableIndex('email', { unique: true })
@TableIndex('mobile', { unique: true })
@Table(ModelRegistry.account, 'auth.Account')
export class Account extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.STRING }) email?: string | null;
  /** The server never sends this field to the app. */
  @Field({ type: Types.STRING }) pwd?: string | null;
  @Field({ type: Types.STRING }) mobile?: string | null;
  /**
   * Compare with the enum's members, not for truthiness: `FORBIDDEN` is -1 and therefore truthy,
   * while `NOT_ACTIVE` is 0 and falsy.
   */
  @Field({ type: Types.INTEGER, defaultValue: EAccountStatus.NOT_ACTIVE }) status!: EAccountStatus;
  @Field({ type: Types.DATE }) forbiddenExpireAt?: Date | null;
  @Field({ type: Types.INTEGER }) loginFailTimes?: number | null;
  @Field({ type: Types.DATE }) lastLoginAt?: Date | null;
  @Field({ type: Types.STRING, defaultValue: '' }) lastLoginIp!: string;
  @Field({ type: Types.STRING }) activeToken?: string | null;
  @Field({ type: Types.STRING }) pwdToken?: string | null;
  @Field({ type: Types.STRING }) oldQrcodeToken?: string | null;
  @Field({ type: Types.STRING }) qrcodeToken?: string | null;
  @Field({ type: Types.STRING }) checkcodeToken?: string | null;
  @Field({ type: Types.INTEGER, defaultValue: EAccountOwnerType.STAFF }) type!: EAccountOwnerType;
  @Field({ type: Types.BOOLEAN, defaultValue: true }) isFirstLogin!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isValidateMobile!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isValidateEmail!: boolean;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isNeedChangePwd!: boolean;

  @Create() static create: Creates<Account>;

  /** One page of coin transactions. `index` counts from 1. */
  async getCoinAccountChanges(size: number, index: number): Promise<unknown> {
    // The id isn't kept, so each page costs this request again. If it fails, the error reaches the
    // caller and no transactions are requested.
    const { id } = await this.initFundAccount();
    return API.module('coin').getCoinTradeRecords({ id, index, size, converted: false });
  }

  /** The coin account of this account's owner. */
  async initFundAccount(): Promise<{ id: string }> {
    return API.module('coin').getCoinAccountByAccountId({ accountId: this.id });
  }

  /**
   * Missing, null and empty values pass, so an account may lack either contact. The mobile number
   * is checked first: if both values are wrong, the error names only `mobile`.
   */
  override validate(): void {
    if (this.mobile && !CheckMobile(this.mobile)) throw ERR.INVALID_FORMAT('mobile');
    if (this.email && !CheckEmail(this.email)) throw ERR.INVALID_FORMAT('email');
  }
}
