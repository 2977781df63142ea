import { type Routes } from '../../access/operations';
import { newAccessToken } from '../../access/access-tokens';

export default {
  /** The short-lived token with which the booking package calls the booking service. */
  'POST /api/v1/auth/getToken': ({ db, login, staff }) => {
    const { token } = newAccessToken(db, login.id, staff.id, staff.name);
    return { token, expireMinute: 30 };
  },
} satisfies Routes;
