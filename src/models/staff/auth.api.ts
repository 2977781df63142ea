import { type AuthData } from '@shared/login-keys';

/** The answer to every kind of login. The app stores the whole object. */
export type LoginResponse = AuthData;

interface CurrentStaff {
  id: string;
  name: string;
}

/** The SMS code that the user typed, and the ticket that the server returned when it sent the code. */
interface TypedCode {
  msgCode: string;
  /** Undefined if the user never requested a code. The server then refuses the request. */
  msgTicket?: string;
}

/** The parameters of a link from an email. The signature proves that the server created the link. */
export interface SignedLink {
  accountId: string;
  sign: string;
  timestamp: string;
}

/** Allows a person who has confirmed a mobile number to set a new password until `timestamp`. */
export interface ResetPermission {
  accountId: string;
  sign: string;
  timestamp: string | number;
}

/** An invited person who has confirmed a mobile number, but hasn't joined the company yet. */
export interface InvitedPerson {
  /** The permission to join. The app sends it back as `msgTicket`. */
  ticket: string;
  mobile: string;
  /** Only set if the mobile number already has an account. */
  staff?: { name?: string; sex?: number };
}

export interface AuthApi {
  login(person: { account: string | null; pwd: string | null }): Promise<LoginResponse>;
  /** Logs in a person who opens the app through a travel agent's link. */
  loginForAgent(person: { mobile: string }): Promise<LoginResponse | null>;
  authWeChatLogin(redirect: { code: string }): Promise<LoginResponse | null>;
  /** Null if the user may not act as this staff member. */
  setCurrentStaffId(staff: { staffId: string }): Promise<CurrentStaff | null>;

  /** Registers the device for the user's push notifications. */
  saveOrUpdateJpushId(device: { jpushId: string }): Promise<unknown>;
  destroyJpushId(device: { jpushId: string }): Promise<unknown>;
  destroyWechatOpenId(nothing: object): Promise<unknown>;

  /** Repeats the invitation of a staff member who has never logged in. */
  reSendActiveSms(member: { accountId?: string | null }): Promise<unknown>;
  /**
   * Emails a new activation link, which leads to the web address `origin`. In a request with `email`, `accountId` is a
   * staff id.
   */
  reSendActiveLink(
    to:
      | { email: string | null }
      | { email: string; accountId: string; origin: string; version: 2 }
      | (SignedLink & { version: 2 }),
  ): Promise<unknown>;
  activeByEmail(link: SignedLink): Promise<{ email: string } | null>;

  /** Null if the code is wrong. Otherwise the values for a `ResetPermission`, with `expireAt` as its `timestamp`. */
  validateMsgCheckCode(
    code: TypedCode & { mobile: string },
  ): Promise<{ accountId: string; sign: string; expireAt: string | number } | null>;
  resetPwdByMobile(change: ResetPermission & { pwd: string }): Promise<unknown>;
  /** Replaces the initial password. `accountId` is a staff id here. */
  activeByModifyPwd(change: TypedCode & { accountId: string; pwd: string }): Promise<unknown>;

  /** Throws if the mobile number can't register a company. */
  checkEmailAndMobile(person: { mobile: string }): Promise<unknown>;
  registerCompany(registration: object): Promise<unknown>;

  /** Null if the link is invalid. */
  checkInvitedLink(link: {
    linkId: string;
    sign: string;
    timestamp: string;
  }): Promise<{ company: { id: string; name?: string }; inviter: { name?: string } } | null>;
  inviteStaffone(code: TypedCode & { mobile: string }): Promise<InvitedPerson | null>;
  invitedNewStaffRegister(person: {
    mobile: string;
    pwd: string;
    name: string;
    sex: number;
    avatarColor: string;
    msgTicket: string;
    companyId: string;
  }): Promise<unknown>;
  joinAnCompany(person: {
    mobile: string;
    name: string;
    sex: '男' | '女';
    companyId: string;
    msgTicket: string;
  }): Promise<{ inCompany: boolean } | null>;
}

interface CheckCodeApi {
  /** The app later sends the ticket back, with the SMS code that the user types. */
  getMsgCheckCode(person: { mobile: string }): Promise<{ ticket: string }>;
}

/** Logins from an external messenger. */
interface WangXinApi {
  /** `companyId` holds several cookies of the messenger: "name=value; name=value". */
  loginByWangXin(signedIn: { token: string; companyId: string }): Promise<LoginResponse>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    auth: AuthApi;
    checkcode: CheckCodeApi;
    wangXin: WangXinApi;
  }
}
