// @vitest-environment jsdom
import 'zone.js';
import { APIClient } from '@api/rpc/api-client';
import { type RemoteModule } from '@api/rpc/remote-call';
import { signature } from './testing/test-app';
import { control, testServer } from './testing/test-server';

/**
 * Both tests share this server, and nothing here resets its data between them.
 */
const server = await testServer();

/** Runs the app's own client against this server. */
describe('the app', () => {
  let client: APIClient;

  beforeAll(() => {
    vi.spyOn(console, 'log').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
  });
  beforeEach(() => {
    // Each test gets a new client, so a sign-in method or listener set by one test can't reach the
    // next.
    client = new APIClient();
    client.setpath(`${server.url}API`);
  });
  afterEach(() => {
    client.end();
  });

  /** Makes the client sign in as a sample person. `token` replaces the valid token. */
  const signWith = (token?: string) => {
    const { auth, staffId } = server.signIn('13800000002');
    client.authenticate = (root, done) => {
      // A given `token` overwrites the one in `auth`, so the signature is made from a wrong token
      // while `staffId` stays real.
      const { tokenId, sign } = signature({ ...auth, ...(token && { token }) });
      root.authenticate({ tokenId, sign, timestamp: new Date(), staffId }, done);
    };
    return staffId;
  };

  it('signs in, calls operations, and gets events again after the connection was cut', async () => {
    const id = signWith();
    const staff: RemoteModule = client.module('staff' as never);
    const heard = vi.fn();
    client.addEventListener('notice', heard);
    await expect(staff['getStaff']({ id })).resolves.toMatchObject({ id, createdAt: expect.any(Date) });
    await expect(staff['getStaff']({ id: 'nobody' })).resolves.toBeNull();

    // Forgets earlier messages, so that the wait below can only end through the cut that follows.
    vi.mocked(console.error).mockClear();
    await control(server, 'disconnect');
    await vi.waitFor(() => expect(console.error).toHaveBeenCalledWith('API channel ended'));
    // The test doesn't sign in again itself: this call succeeds only if the client reconnects and
    // authenticates on its own. It must also come before the event, which needs a live connection
    // to arrive.
    await expect(staff['getStaff']({ id })).resolves.toMatchObject({ id });
    await control(server, 'emit', { event: 'notice', arguments: [{ text: '您好' }] });
    // Exactly one call also shows that reconnecting didn't register the listener twice.
    await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith({ text: '您好' }));
  });

  it('asks the user to sign in when the server refuses its login', async () => {
    signWith('forged');
    const login = vi.fn<() => void>();
    client.onlogin(login);
    await expect(client.module('staff').getStaffsByAccountId()).rejects.toMatchObject({ code: -24 });
    expect(login).toHaveBeenCalledOnce();
    // A password login must still work on the client whose signed login was just refused.
    await expect(client.module('auth').login({ account: '13800000002', pwd: 'abc123' })).resolves.toBeTruthy();
  });
});
