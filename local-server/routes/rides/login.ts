/*
 * Signs in with an account and password, then returns the token along with a snapshot of the
 * account's first usable staff record.
 */
import { open, type Routes } from '../../access/operations';
import { type HttpRequest } from '../../core/router';
import { usableStaffs } from '../../access/logins';
import { snapshotOf } from '../../rules/staffs';
import auth from '../../modules/auth/login';

export default {
  /** Like the app's login, but also returns the staff record. */
  'POST /api/v1/auth/login': open((context, { body }: HttpRequest<{ account: string; pwd: string }>) => {
    const token = auth.login(context, { account: String(body?.account), pwd: body?.pwd });
    // The login still succeeds without a usable staff record; staff is then undefined.
    const [staff] = usableStaffs(context.db, token.accountId);
    return { token, staff: staff && snapshotOf(staff) };
  }),
} satisfies Routes;
