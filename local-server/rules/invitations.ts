/*
 * Creates links by which staff invite others to their company, and checks them when they come
 * back. Each link has a row with its own random token, the key for signing the link's id and
 * timestamp. `newInvitation` builds the address from these, and `invitationDetails` shows whose
 * invitation it is once `invitationOf` has accepted the link.
 */
import { EInvitedLinkStatus } from '@models/staff/staff.enums';
import { createHmac, randomBytes } from 'node:crypto';
import { isSame } from '../access/logins';
import { type Database, type Row } from '../core/database';
import { companies } from '../tables/companies';
import { type InvitedLink, invitedLinks } from '../tables/invitations';
import { staffs } from '../tables/staffs';

const validFor = 24 * 60 * 60 * 1000;

/** `address` is the app's own address. */
export function newInvitation(db: Database, staffId: string, address: string): Row<InvitedLink> {
  // Removes trailing # and / characters, so that an address ending in /app/#/ doesn't get a second
  // #/ below.
  const base = String(address).replace(/[#/]*$/, '');
  const linkToken = randomBytes(16).toString('hex');
  const expiresTime = new Date(Date.now() + validFor);
  // The row is created with an empty link first, because the link contains the row's id. The
  // update below fills it in.
  const { id } = db
    .table(invitedLinks)
    .create({ staffId, expiresTime, status: EInvitedLinkStatus.ACTIVE, goInvitedLink: '', linkToken });
  const timestamp = String(expiresTime.getTime());
  const path = `login/invited-staff-one/${id}/${timestamp}/${signed(linkToken, id, timestamp)}`;
  return db.table(invitedLinks).update(id, { goInvitedLink: `${base}/#/${path}` });
}

/** Undefined if the link is forged, stopped or expired. */
function invitationOf(
  db: Database,
  { linkId, timestamp, sign }: { linkId: string; timestamp: string; sign: string },
): Row<InvitedLink> | undefined {
  const link = db.table(invitedLinks).get(linkId);
  // The expiry is read from the row. The timestamp from the link only goes into the signature, so
  // changing it makes the signature differ instead of extending the link.
  const isValid =
    link?.status === EInvitedLinkStatus.ACTIVE &&
    link.expiresTime.getTime() > Date.now() &&
    isSame(signed(link.linkToken, linkId, timestamp), String(sign));
  return isValid ? link : undefined;
}

/** `inviter.id` is an account id. Null if the link isn't valid. */
export function invitationDetails(db: Database, link: Parameters<typeof invitationOf>[1]) {
  // An invalid link has no staff id to look up, so it ends in null just like a link whose inviter
  // no longer exists.
  const inviter = db.table(staffs).get(invitationOf(db, link)?.staffId);
  if (!inviter) return null;
  const { id, name } = db.table(companies).need(inviter.companyId);
  return { inviter: { id: inviter.accountId, name: inviter.name }, company: { id, name } };
}

/**
 * A link row doesn't name the company, so it is found through the inviter. Expired links can still
 * have the status ACTIVE, hence the check of the time.
 */
export function isInviting(db: Database, companyId: string): boolean {
  return db
    .table(invitedLinks)
    .find({ where: { status: EInvitedLinkStatus.ACTIVE } })
    .some(
      (link) => link.expiresTime.getTime() > Date.now() && db.table(staffs).get(link.staffId)?.companyId === companyId,
    );
}

/**
 * The separator keeps the values apart: without it, "1" and "23" would give the same signature as
 * "12" and "3".
 */
const signed = (token: string, ...values: string[]) => createHmac('md5', token).update(values.join('|')).digest('hex');
