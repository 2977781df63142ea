/*
 * Checks that `sendNotice` messages every receiver and marks the budget as warned only once all
 * messages have succeeded. The cost centres, the notify module and `save` are replaced before each
 * test, so nothing leaves the process.
 */
import { type ModelObject, ModelRegistry } from '@api/model';
import { API } from '@api/rpc/client';
import { ECostCenterType } from './cost-center.enums';
import { CostCenterDeploy } from './cost-center-deploy';

describe('the budget warning of a cost centre', () => {
  const submitNotify = vi.fn<(message: object) => Promise<unknown>>();
  let deploy: CostCenterDeploy;

  beforeEach(() => {
    const costCenters: Record<string, object> = {
      department: { id: 'department', type: ECostCenterType.DEPARTMENT },
      project: { id: 'project', type: ECostCenterType.PROJECT },
    };
    const get = async (id: string) => (costCenters[id] as ModelObject) ?? null;
    ModelRegistry.costCenter.setTarget({ get } as never);
    vi.spyOn(API, 'module').mockReturnValue({ submitNotify } as never);
    // The mock is shared by the tests, so its calls and queued answers are dropped before it gets
    // its default answer again.
    submitNotify.mockReset().mockResolvedValue(true);
    deploy = new CostCenterDeploy({ id: 'd', costCenterId: 'project' });
    vi.spyOn(deploy, 'save').mockResolvedValue(deploy);
  });
  afterEach(() => vi.restoreAllMocks());

  it.each(['department', 'project'])('is sent to each receiver, with the budget of a %s', async (type) => {
    deploy.costCenterId = type;
    // `type` is overwritten with the kind of cost centre, while `spent` is kept.
    const values = { type: 'mine', spent: 80 };
    await deploy.sendNotice(['a', 'b'], values);
    expect(values).toEqual({
      type,
      spent: 80,
      costCenterDeploy: deploy,
      costCenter: { id: type, type: expect.anything() },
    });
    expect(submitNotify.mock.calls).toEqual(['a', 'b'].map((userId) => [{ key: 'vx_budget_warning', values, userId }]));
  });

  it('counts as sent after the message to the last receiver', async () => {
    let answer = (_: unknown) => {};
    // The first message succeeds at once; the second stays pending until `answer` is called, which
    // holds back the flag and the save.
    submitNotify.mockResolvedValueOnce(true).mockReturnValueOnce(new Promise((done) => (answer = done)));
    const sent = deploy.sendNotice(['a', 'b'], {});
    await vi.waitFor(() => expect(submitNotify).toHaveBeenCalledTimes(2));
    expect(deploy.isSendNotice).toBeUndefined();
    answer(true);
    await sent;
    expect(deploy.isSendNotice).toBe(true);
    expect(deploy.save).toHaveBeenCalledOnce();
  });

  it("doesn't count as sent if a message fails or the cost centre is missing", async () => {
    // One refused message rejects the whole `Promise.all`, so the flag is never set, even though
    // the message to `b` is submitted too.
    submitNotify.mockRejectedValueOnce(new Error('refused'));
    await expect(deploy.sendNotice(['a', 'b'], {})).rejects.toThrow('refused');
    // Forgets those two calls, so that the last check covers only the missing cost centre.
    submitNotify.mockClear();
    deploy.costCenterId = 'gone';
    await expect(deploy.sendNotice(['a'], {})).rejects.toMatchObject({ code: -1 });
    expect(submitNotify).not.toHaveBeenCalled();
    expect(deploy.isSendNotice).toBeUndefined();
  });
});
