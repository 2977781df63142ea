/** The login of the present connection, and data that pages share until the app is closed. */
interface Session {
  accountId?: string;
  tokenId?: string;
  /** Id of the staff record that the user acts as. False if the server has refused the login. */
  staffId?: string | false | null;
  /** The travellers that the user has chosen in the trip application. */
  travellerIds?: string[];
}

const session: Session = {};

export function getSession(): Session {
  return session;
}
