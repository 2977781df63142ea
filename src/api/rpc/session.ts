/** Who is signed in on the connection, and what the pages of one visit share. */
interface Session {
  accountId?: string;
  tokenId?: string;
  /** Membership the user acts as; false when the server refused the login. */
  staffId?: string | false | null;
  /** Travellers chosen on the trip application. */
  travellerIds?: string[];
}

const session: Session = {};

/** The one session record of the app. */
export function getSession(): Session {
  return session;
}
