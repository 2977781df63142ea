/*
 * Builds sign-in accounts and passwords for sample staff and agency users. Both lists derive the
 * id from the name, which pairs each password with its account.
 */
import { EAccountOwnerType } from '@api/model/enums';
import { EAccountStatus } from '@models/staff/staff.enums';
import { samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { invitedState, samplePassword } from '../rules/accounts';
import { accounts, passwords } from '../tables/accounts';
import { agencyPeople } from './agencies';
import { people } from './people';

/**
 * Keeps the first entry per name, so somebody listed twice gets one account.
 */
const inUse = people.filter(({ name }, at) => people.findIndex((p) => p.name === name) === at);

/**
 * Staff come first, so positions from `inUse.length` on are agency users, for whom `inUse[at]` is
 * undefined.
 */
export const accountSamples = samplesOf(accounts, () =>
  [...inUse, ...agencyPeople].map(({ name, mobile, email }, at) => ({
    id: sampleId('account', name),
    mobile,
    email,
    status: EAccountStatus.ACTIVE,
    type: at < inUse.length ? EAccountOwnerType.STAFF : EAccountOwnerType.AGENCY,
    isFirstLogin: false,
    isValidateMobile: true,
    isValidateEmail: name !== '何欣悦',
    isNeedChangePwd: name === '陈思雨',
    ...(inUse[at]?.isInvited && invitedState),
  })),
);

export const passwordSamples = samplesOf(passwords, () =>
  [...inUse, ...agencyPeople].map(({ name }) => ({ id: sampleId('account', name), ...samplePassword })),
);
