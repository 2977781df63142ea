/** The login of the present connection, and data that pages share until the app is closed. */
interface Session {
  accountId?: string;
  tokenId?: string;
  /** The staff record as which the user acts. False if the server has refused the login. */
  staffId?: string | false | null;
  /** The travellers that the user has chosen in the trip application. */
  travellerIds?: string[];
}

const session: Session = {};

export function getSession(): Session {
  return session;
}
