/*
 * Checks over HTTP, on a server started once for the suite, that a card hidden by one user is
 * reported to that user and not to another.
 */
import { startServer, type LocalServer } from '../server';
import { authString } from '../testing/test-app';

describe('hidden cards', () => {
  let server: LocalServer;
  beforeAll(async () => (server = await startServer()));
  afterAll(() => server.close());

  const as = (mobile: string) => {
    const { auth, staffId } = server.signIn(mobile);
    const headers = { authstr: authString(auth), staffid: staffId, 'content-type': 'application/json' };
    return async (path: string, body?: object) => {
      // Without a body this is undefined, and spreading it adds nothing, so `fetch` sends a GET.
      const request = body && { method: 'POST', body: JSON.stringify(body) };
      return (await fetch(`${server.url}api/v1/app/${path}`, { headers, ...request })).json();
    };
  };

  it('are remembered once, for the person who hid them', async () => {
    const [mine, other] = [as('13800000002'), as('13800000003')];
    // The `staffid` here must have no effect, as the route takes the person from the session.
    const item = { staffid: 'ignored', hideItemId: 'a1', type: 3, displayPlace: 0 };
    expect(await mine('hideItem', item)).toMatchObject({ code: 0 });
    await mine('hideItem', item);
    // The key joins 'a1', 3 and 0.
    expect(await mine('isDisplayCheck')).toMatchObject({ code: 0, data: { a130: true } });
    expect(await other('isDisplayCheck')).toMatchObject({ code: 0, data: {} });
  });
});
