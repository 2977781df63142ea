/*
 * Checks how `Control` limits its recorded calls by their total size.
 */
import { Control } from './control';

it('keeps only the latest calls, up to a total size', async () => {
  const control = new Control();
  const body = Buffer.alloc(6_000_000);
  // Eight bodies make 48,000,000 bytes and a ninth would exceed the limit of 50,000,000, so the
  // last eight calls remain.
  for (let count = 0; count < 20; count++) await control.arrived({ kind: 'http', name: `POST /${count}`, body });
  expect(control.calls.map(({ name }) => name)).toEqual([12, 13, 14, 15, 16, 17, 18, 19].map((at) => `POST /${at}`));
  // A call that is too large by itself is removed too, after all older ones.
  await control.arrived({ kind: 'rpc', name: 'staff.getStaff', arguments: ['x'.repeat(60_000_000)] });
  expect(control.calls).toEqual([]);
});
