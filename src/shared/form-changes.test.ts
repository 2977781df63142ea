/*
 * Tests which form values go to the server. The first two tests compare a filled form with the
 * values it opened with, while the last runs `save` with a mock sender and then asks `in` what a
 * further save would send.
 */
import { FormChanges } from './form-changes';

const sales = { id: 'd1', name: '销售部' };
const legal = { id: 'd2', name: '法务部' };
const hangzhou = { cityName: '杭州', cityCode: 'CT_1' };

it.each<[what: string, shown: unknown, inForm: unknown, isChange: boolean]>([
  ['a text', '林晓舟', '林小舟', true],
  ['a text that was changed back', '林晓舟', '林晓舟', false],
  ['an empty text in place of null', null, '', false],
  ['a text that was emptied', '0571', '', true],
  ['zero in place of undefined', undefined, 0, true],
  ['a field that was never filled', '0571', undefined, false],
  ['the same moment', new Date(5), new Date(5), false],
  ['another moment', new Date(5), new Date(6), true],
  ['a record that was renamed by others', sales, { ...sales, name: '市场部' }, false],
  ['another record', sales, { ...legal, name: sales.name }, true],
  ['a list in another order', [sales, legal], [legal, sales], false],
  ['a shorter list', [sales, legal], [sales], true],
  ['one of two fields that belong together', hangzhou, { ...hangzhou, cityCode: 'CT_2' }, true],
])('recognises whether the form has changed: %s', (_, shown, inForm, isChange) => {
  // `other` is equal on both sides, so its absence from the result shows that unchanged fields are
  // left out.
  const changes = new FormChanges<Record<string, unknown>>({ field: shown, other: 1 });
  expect(changes.in({ field: inForm, other: 1 })).toEqual(isChange ? { field: inForm } : {});
});

it('sends all values of a new record', () => {
  expect(new FormChanges<object>().in({ name: '云岭', tel: '', address: undefined })).toEqual({
    name: '云岭',
    tel: '',
  });
});

// After success 乙 is known, so going back to 甲 is a change. A refusal restores 甲 as known, so
// nothing is left to send. Without an answer `name` is no longer known, so it's sent whatever its
// value.
it.each<[server: string, failure: unknown, setBack: object]>([
  ['has stored it', undefined, { name: '甲' }],
  ['has refused it', { code: -500, msg: '系统错误' }, {}],
  ['has not answered', Object.assign(new Error(), { isUnanswered: true }), { name: '甲' }],
])('sends a value that was changed back only if needed: the server %s', async (_, failure, setBack) => {
  const changes = new FormChanges({ name: '甲', remark: '' });
  const send = vi.fn(async () => {
    if (failure) throw failure;
  });
  // `save` passes the failure on, which would otherwise end the test before the checks.
  await changes.save({ name: '乙', remark: '' }, send).catch(() => {});
  expect(send).toHaveBeenCalledExactlyOnceWith({ name: '乙' });
  expect(changes.in({ name: '甲', remark: '' })).toEqual(setBack);
});
