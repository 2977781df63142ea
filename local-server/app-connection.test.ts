// @vitest-environment jsdom
import 'zone.js';
import { APIClient } from '@api/rpc/client';
import { signature } from './testing/test-app';
import { control, testServer } from './testing/test-server';

const server = await testServer();

/** The app's own client against this server. */
describe('the app', () => {
  let client: APIClient;

  beforeAll(() => {
    vi.spyOn(console, 'log').mockReturnValue();
    vi.spyOn(console, 'error').mockReturnValue();
  });
  beforeEach(() => {
    client = new APIClient();
    client.setpath(`${server.url}API`);
  });
  afterEach(() => {
    client.I.isShowNetError = false;
    client.I.protocol?.end();
  });

  /** Has the client prove a login, with the token given or the true one. */
  const signWith = (token?: string) => {
    const { auth, staffId } = server.signIn('13800000002');
    client.authenticate = (root, done) => {
      const { tokenId, sign } = signature({ ...auth, ...(token && { token }) });
      root.authenticate({ tokenId, sign, timestamp: new Date(), staffId }, done);
    };
    return staffId;
  };

  it('signs in, calls, and hears events again after a drop', async () => {
    const id = signWith();
    const staff = client.module('staff');
    const heard = vi.fn();
    client.addEventListener('notice', heard);
    await expect(staff['getStaff']({ id })).resolves.toMatchObject({ id, createdAt: expect.any(Date) });
    await expect(staff['getStaff']({ id: 'nobody' })).resolves.toBeNull();

    const dropped = client.I.protocol;
    await control(server, 'disconnect');
    // It may have healed by the time that anybody looks.
    await vi.waitFor(() => expect(client.I.connected && client.I.protocol === dropped).toBe(false));
    await expect(staff['getStaff']({ id })).resolves.toMatchObject({ id });
    await control(server, 'emit', { event: 'notice', arguments: [{ text: '您好' }] });
    await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith({ text: '您好' }));
  });

  it('is led to the login when the server refuses the one it has', async () => {
    signWith('forged');
    const login = vi.fn<() => void>();
    client.onlogin(login);
    await expect(client.module('staff')['getStaffs']({})).rejects.toMatchObject({ code: -24 });
    expect(login).toHaveBeenCalledOnce();
    await expect(client.module('auth')['login']({ account: '13800000002', pwd: 'abc123' })).resolves.toBeTruthy();
  });
});
