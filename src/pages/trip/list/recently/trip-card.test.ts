/*
 * Checks both exports of `trip-card.ts`. The local `card` helper completes a partial record with
 * the id `a1` and runs it through `cardOf`, and the second test feeds such cards to
 * `contactArrAndSort`.
 */
import { EApproveStatus } from '@models/approval/approval.enums';
import { type Approve } from '@models/approval/approve';
import { RecentlyTripType, cardOf, contactArrAndSort } from './trip-card';

const { WAIT_APPROVE, WAIT_ORDER, UPLOAD } = RecentlyTripType;
const query = { destinationPlacesInfo: [{ reason: '展会' }] };
const card = (record: object, kind: RecentlyTripType) => cardOf({ id: 'a1', ...record } as Approve, kind);

// The keys join id, display type and place: `a1` followed by `10`, `20` or `40`. The rows pass
// `query` directly or inside `data`, in both cases as JSON text.
it.each([
  [
    WAIT_APPROVE,
    { data: JSON.stringify({ query }), status: 0 },
    { key: 'a110', reason: '事由：展会', isHotelOnly: true, state: { text: '等待审批' } },
  ],
  [
    WAIT_APPROVE,
    { oldId: 'a0', status: 0, deptCity: '杭州' },
    { reason: '事由：无', isHotelOnly: false, state: { text: '修改待审批' } },
  ],
  [WAIT_APPROVE, { oldId: 'a0', status: EApproveStatus.REJECT }, { state: undefined }],
  [WAIT_ORDER, { query: JSON.stringify(query) }, { key: 'a120', reason: '事由：\u00a0\u00a0展会', isHotelOnly: false }],
  [UPLOAD, {}, { key: 'a140', reason: '事由:\u00a0\u00a0无', isHotelOnly: true }],
])('makes a card of kind %i from %j', (kind, record, expected) => {
  expect(card(record, kind)).toMatchObject(expected);
});

it('sorts cards by their last change, keeps the order of groups for equal times, and hides only one kind of card', () => {
  // For day 1 this gives February 29, 16:00 UTC, which is midnight of March 1 at UTC+8.
  const on = (id: string, day: number, kind: RecentlyTripType) =>
    card({ id, updatedAt: new Date(Date.UTC(2024, 2, day - 1, 16)) }, kind);
  const groups = [
    [on('a', 1, WAIT_APPROVE)],
    [on('b', 1, WAIT_ORDER), on('c', 2, WAIT_ORDER)],
    undefined,
    [on('c', 2, UPLOAD)],
  ];
  // `c` is hidden as `c20` but stays as `c40`, because the key includes the display type.
  expect(contactArrAndSort(groups, ({ key }) => key === 'c20').map(({ key }) => key)).toEqual(['c40', 'a10', 'b20']);
});
