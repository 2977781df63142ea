/*
 * Tests the two lists of `HistoryService` against stubs instead of a server. `serviceOn` puts the
 * given models in place of `ModelsService`, so a test supplies only those that its method reads.
 * One test checks how requests are paired with their successors, the other which name a log entry
 * gets.
 */
import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { EApproveResult } from '@models/approval/approval.enums';
import { ModelsService } from '@models/models.service';
import { HistoryService } from './history.service';

/**
 * The service calls `API.module` while it is created, so a test that replaces this function must
 * do so before calling this.
 */
function serviceOn(models: object): HistoryService {
  TestBed.configureTestingModule({ providers: [{ provide: ModelsService, useValue: models }] });
  return TestBed.inject(HistoryService);
}

afterEach(() => vi.restoreAllMocks());

it('shows the last five requests, each with the time and the reason of the one that replaced it', async () => {
  // `latest` is a8, and `earlier` runs from a7 down to a1. The number is also the creation time in
  // milliseconds, so the expected values show which request a time came from.
  const [latest, ...earlier] = [8, 7, 6, 5, 4, 3, 2, 1].map((nth) => ({
    id: `a${nth}`,
    createdAt: new Date(nth),
    data: JSON.stringify({ query: { modfiyReason: `第${nth}版`, destinationPlacesInfo: [] }, budgets: [] }),
  }));
  const module = { getOldApproves: async () => earlier, getTripApprove: async () => null };
  vi.spyOn(API, 'module').mockReturnValue(module as never);
  const replaced = await serviceOn({ approve: { get: async () => latest } }).replacedBy('a8');
  // a7 was replaced by a8, so it has the time 8 and the reason of a8. a2 and a1 are beyond the
  // limit of five.
  expect(replaced.map(({ request, modifiedAt, reason }) => [request.id, modifiedAt?.getTime(), reason])).toEqual([
    ['a7', 8, '第8版'],
    ['a6', 7, '第7版'],
    ['a5', 6, '第6版'],
    ['a4', 5, '第5版'],
    ['a3', 4, '第4版'],
  ]);
});

it('names the approvers, and leaves out the entry about the creation of the plan', async () => {
  const { PASS, REJECT, AUTO_APPROVE } = EApproveResult;
  // Only the first remark is the exact text that is left out. The second has a full stop at the
  // end and stays.
  const logs = [
    { remark: '出差审批通过，生成出差记录', approveStatus: PASS, userId: 'head' },
    { remark: '出差审批通过，生成出差记录。', approveStatus: PASS, userId: 'head' },
    { remark: '票据审核通过', approveStatus: PASS, userId: 'head' },
    { remark: '预算过高', approveStatus: REJECT, userId: 'agent' },
    { remark: '自动通过', approveStatus: AUTO_APPROVE, userId: 'head' },
  ];
  // Any id but `head` fails, which must lead to an empty name and not to an error.
  const get = async (id: string) => (id === 'head' ? { name: '周明轩' } : Promise.reject(new Error('no staff')));
  const steps = await serviceOn({ tripPlanLog: { find: async () => logs }, staff: { get } }).progressOf('t');
  // 票据审核通过 has no name although `head` is known, because its phrase marks entries that no staff
  // member wrote. The automatic approval has undefined, since it isn't a step with an approver.
  expect(steps.map(({ remark, approver, isRejection }) => [remark, approver, isRejection])).toEqual([
    ['出差审批通过，生成出差记录。', '周明轩', false],
    ['票据审核通过', '', false],
    ['预算过高', '', true],
    ['自动通过', undefined, false],
  ]);
});
