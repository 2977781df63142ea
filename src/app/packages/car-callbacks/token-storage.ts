import { Injectable } from '@angular/core';
import { genAuthString, signLogin } from '@api/signature';
import { type AuthData } from '@shared/login-keys';
import { storedRecord, storedText } from '@shared/stored-key';

export interface LoggedStaff {
  id: string;
  mobile?: string;
}

const loggedToken = storedRecord<AuthData>('chengfan_car_auth_key', 'person');
const loggedStaff = storedRecord<LoggedStaff>('chengfan_car_staff', 'company');
const carToken = storedText('chengfan_car_token', 'company');

/** The login to the car service's own auth server. Values that can't be read are undefined. */
@Injectable({ providedIn: 'root' })
export class TokenStorage {
  // Nothing in the app uses this yet.
  readonly setLoggedToken = loggedToken.set;

  readonly getLoggedToken = loggedToken.get;
  readonly clearLoggedToken = loggedToken.remove;

  // Nothing in the app uses this yet.
  readonly setLoggedStaff = loggedStaff.set;

  readonly getLoggedStaff = loggedStaff.get;
  readonly clearLoggedStaff = loggedStaff.remove;

  // Nothing in the app uses this yet.
  readonly setCarToken = (token: unknown) => carToken.set(JSON.stringify(token));

  readonly clearCarToken = carToken.remove;

  // Nothing in the app uses this yet.
  /** The token in the format in which the auth server has sent it. */
  getCarToken(): unknown {
    try {
      return JSON.parse(carToken.get() ?? 'null') ?? undefined;
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }

  /** A signed text that proves the login to the server. Empty without a login. */
  getAuthString(): string {
    const login = this.getLoggedToken();
    if (!login?.tokenId) return '';
    const timestamp = new Date();
    return genAuthString({ tokenId: login.tokenId, sign: signLogin(login, timestamp), timestamp });
  }
}
