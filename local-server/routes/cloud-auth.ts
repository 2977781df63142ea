import { ERROR_CODE_C } from '@api/errors';
import { open, type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { newAccessToken, refreshAccessToken } from '../access/access-tokens';
import { loginOfText } from '../access/logins';

/** The service that gives access tokens to the app. */
export default {
  /** `password` contains the login's signature, and `extra` the staff id. `username` isn't checked. */
  'POST /cloud-auth/login': open(
    (context, { body }: HttpRequest<{ username?: string; password?: string; extra?: string }>) => {
      const login = loginOfText(context.db, String(body?.password));
      if (login) context.signIn(login, body.extra);
      if (!login || context.staff.id !== body.extra) throw new ERROR_CODE_C(401, '登录已失效，请重新登录');
      return newAccessToken(context.db, login.id, context.staff.id, body.username ?? '');
    },
  ),

  'POST /cloud-auth/token/refresh': open(({ db }, { body }: HttpRequest<{ token: string; refreshSign: string }>) =>
    refreshAccessToken(db, String(body?.token), String(body?.refreshSign)),
  ),
} satisfies Routes;
