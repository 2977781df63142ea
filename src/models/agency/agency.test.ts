/*
 * Checks agency users and an agency's trip search against fake servers. Each test hands its
 * records to `fakeServers`, works through the models, and then compares the results or the
 * requests recorded in `calls`.
 */
import { ModelRegistry, type Query } from '@api/model';
import { fakeServers } from '../testing/fake-servers';
import { Agency } from './agency';
import { AgencyUser } from './agency-user';

afterEach(() => vi.restoreAllMocks());

describe('an agency user', () => {
  const person = { id: 'u', name: '宋嘉言', agencyId: 'a' };
  const account = { id: 'u', mobile: '13600000001', email: 'song@agency.example' };
  // Keeps the requests that change data, judged by their names, so that lookups don't disturb the
  // comparisons.
  const changesIn = (calls: [string, unknown][]) => calls.filter(([name]) => /update|create|delete/.test(name));

  it('has the fields of a person and of an account, and saves both with one request', async () => {
    const { calls } = fakeServers({ agencyUser: [person], account: [account], agency: [{ id: 'a', name: '行远' }] });
    const user = (await ModelRegistry.agencyUser.get('u'))!;
    expect([user.name, user.email, user.agency?.name]).toEqual(['宋嘉言', 'song@agency.example', '行远']);
    user.name = '宋嘉';
    user.mobile = '13600000009';
    await user.save();
    // Nothing has changed since the first save, so this one must not send a second update.
    await user.save();
    const update = ['agency.updateAgencyUser', { id: 'u', name: '宋嘉', mobile: '13600000009' }];
    expect(changesIn(calls)).toEqual([update]);
    expect((await ModelRegistry.account.get('u'))?.mobile).toBe('13600000009');
  });

  it('is created together with a login account', async () => {
    const { calls } = fakeServers({});
    await AgencyUser.create({ name: '钟离月', mobile: '13600000002', agencyId: 'a' }).save();
    // `type` 2 comes from `AgencyUser.create`, since the call above passes none.
    const values = { name: '钟离月', mobile: '13600000002', agencyId: 'a', type: 2 };
    expect(changesIn(calls)).toEqual([['agency.createAgencyUser', expect.objectContaining(values)]]);
  });

  it('is deleted with its login account, except with `onlyDeleteSelf`', async () => {
    const { calls } = fakeServers({ agencyUser: [person], account: [account] });
    await (await ModelRegistry.agencyUser.get('u'))!.destroy({ onlyDeleteSelf: true });
    // `splice(0)` also empties `calls`, so the check after the second deletion sees only later
    // requests.
    expect(changesIn(calls.splice(0))).toEqual([['agency.deleteAgencyUser', { id: 'u' }]]);
    await (await ModelRegistry.agencyUser.get('u'))!.destroy();
    expect(changesIn(calls).map(([name]) => name)).toEqual(['auth.deleteAccount', 'agency.deleteAgencyUser']);
  });
});

it('an agency finds the trips of all its companies, or of one company', async () => {
  const trip = (id: string, companyId: string) => ({ id, companyId });
  // 'strange' belongs to company 'x', which has no agency, so a search for all trips of agency 'a'
  // must leave it out.
  const tripPlan = [trip('mine', 'c'), trip('strange', 'x')];
  const { calls } = fakeServers({ company: [{ id: 'c', agencyId: 'a' }, { id: 'x' }], tripPlan });
  const trips = async (agencyId: string, query: Query) =>
    (await new Agency({ id: agencyId }).getTripPlans(query)).map((plan) => plan?.id);
  expect(await trips('a', {})).toEqual(['mine']);
  // The list of company ids is empty here, which must match no trips instead of all.
  expect(await trips('without companies', {})).toEqual([]);
  // The searches above have listed companies, so their requests must go before the last check.
  calls.length = 0;
  expect(await trips('a', { where: { companyId: 'x' } })).toEqual(['strange']);
  // A company in the query is used as it is, so the agency's companies needn't be loaded.
  expect(calls.map(([name]) => name)).not.toContain('company.listCompany');
});
