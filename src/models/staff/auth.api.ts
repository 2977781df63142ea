import { type AuthData } from '@shared/login-keys';

/** What every way to sign in answers. It is stored as a whole. */
export type LoginResponse = AuthData;

/** The staff record that the server made the current one. */
interface CurrentStaff {
  id: string;
  name: string;
}

/** An SMS code as it was typed, and the ticket that came when it was asked for. */
interface TypedCode {
  msgCode: string;
  /** Absent when no code was asked for; the server then refuses. */
  msgTicket?: string;
}

/** The part of a link in an e-mail that proves where it came from. */
export interface SignedLink {
  accountId: string;
  sign: string;
  timestamp: string;
}

/** Lets the person who proved a mobile number set a new password until `timestamp`. */
export interface ResetPermission {
  accountId: string;
  sign: string;
  timestamp: string | number;
}

/** A person who has proved a mobile number, on the way into a company. */
export interface InvitedPerson {
  /** Lets them join; it goes back to the server as `msgTicket`. */
  ticket: string;
  mobile: string;
  /** Only when the number has an account already. */
  staff?: { name?: string; sex?: number };
}

/** What the server's module `auth` offers. */
export interface AuthApi {
  login(person: { account: string | null; pwd: string | null }): Promise<LoginResponse>;
  /** For a user of an agent. */
  loginForAgent(person: { mobile: string }): Promise<LoginResponse | null>;
  authWeChatLogin(redirect: { code: string }): Promise<LoginResponse | null>;
  /** Nothing when the person may not act as that staff record. */
  setCurrentStaffId(staff: { staffId: string }): Promise<CurrentStaff | null>;

  /** Binds the device to the account, so that it gets the person's push messages. */
  saveOrUpdateJpushId(device: { jpushId: string }): Promise<unknown>;
  destroyJpushId(device: { jpushId: string }): Promise<unknown>;
  destroyWechatOpenId(nothing: object): Promise<unknown>;

  /** Sends the invitation again to a staff member who has not signed in yet. */
  reSendActiveSms(member: { accountId?: string | null }): Promise<unknown>;
  /**
   * Mails a new activation link. `accountId` is a staff id where it comes with an address; `origin` is where the
   * link leads to.
   */
  reSendActiveLink(
    to:
      | { email: string | null }
      | { email: string; accountId: string; origin: string; version: 2 }
      | (SignedLink & { version: 2 }),
  ): Promise<unknown>;
  activeByEmail(link: SignedLink): Promise<{ email: string } | null>;

  /** Gives the permission to reset the password, whose end is called `expireAt` here; nothing when the code is wrong. */
  validateMsgCheckCode(
    code: TypedCode & { mobile: string },
  ): Promise<{ accountId: string; sign: string; expireAt: string | number } | null>;
  resetPwdByMobile(change: ResetPermission & { pwd: string }): Promise<unknown>;
  /** Replaces the first password. `accountId` is a staff id here. */
  activeByModifyPwd(change: TypedCode & { accountId: string; pwd: string }): Promise<unknown>;

  /** Refuses numbers that can't register a company. */
  checkEmailAndMobile(person: { mobile: string }): Promise<unknown>;
  registerCompany(registration: object): Promise<unknown>;

  /** Nothing for a link that does not hold. */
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

/** What the server's module `checkcode` offers. */
interface CheckCodeApi {
  /** Sends an SMS code. The ticket goes back to the server with the typed code. */
  getMsgCheckCode(person: { mobile: string }): Promise<{ ticket: string }>;
}

/** What the server's module `wangXin` offers. */
interface WangXinApi {
  /** `companyId` holds cookies of the messenger as they stand in the page: "name=value; name=value". */
  loginByWangXin(signedIn: { token: string; companyId: string }): Promise<LoginResponse>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    auth: AuthApi;
    checkcode: CheckCodeApi;
    wangXin: WangXinApi;
  }
}
