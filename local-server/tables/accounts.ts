import { type EAccountOwnerType } from '@api/model/enums';
import { type EAccountStatus } from '@models/staff/staff.enums';
import { table } from '../core/database';

/** The password has its own table, so it is never sent with the account. */
export interface Account {
  email?: string;
  mobile?: string;
  status: EAccountStatus;
  type: EAccountOwnerType;
  isFirstLogin?: boolean;
  isValidateMobile?: boolean;
  isValidateEmail?: boolean;
  isNeedChangePwd?: boolean;
  lastLoginAt?: Date;
}

export interface Password {
  salt: string;
  digest: string;
}

export const accounts = table<Account>('Account', {
  module: 'auth',
  operations: { create: null },
  dropped: ['pwd', 'activeToken', 'pwdToken', 'oldQrcodeToken', 'qrcodeToken', 'checkcodeToken'],
});

/** By account id. */
export const passwords = table<Password>('Password');
