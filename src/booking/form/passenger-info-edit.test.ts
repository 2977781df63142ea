import { type AnyPageHandle, Overlays } from '@app/navigation';
import { ChosenTravellers } from '../core/chosen-travellers';
import { show } from '../core/testing/show';
import { withoutDocument } from '../core/traveller';
import { PassengerInfoEditComponent } from './passenger-info-edit.component';

it.each([
  [0, ['LicenseTypePage', { staffId: 's1' }]],
  [1, ['CreateExternalTravellerPage', { id: 's1' }]],
])('shows what is stored after a modal for a traveller of kind %j, also without a result', async (kind, opened) => {
  const modal = vi.fn((_: AnyPageHandle, __: unknown) => ({ closed: Promise.resolve({}) }));
  const before = { id: 's1', name: '林晓舟', mobile: '138' };
  const after = { ...before, mobile: '139' };
  const card = { staffId: 's1', fullName: '', mobile: '', certificateType: 2, idNo: 'E1' };
  const host = {
    getTraveller: async () => ({ lastCheckType: 2, CertificatesObj: { 2: card } }),
    getUserInfo: async () => [after],
    getExternalStaffId: async () => after,
  };
  const people = new ChosenTravellers(host, [{ ...withoutDocument(before), itravelerType: kind }]);
  const list = show(PassengerInfoEditComponent, { tripType: 'train', people }, [
    { provide: Overlays, useValue: { modal } },
  ]);
  expect(list.text()).toBe('乘车人信息林晓舟138添加证件信息');
  list.buttons[0].click();
  await vi.waitFor(() => expect(list.text()).toBe('乘车人信息林晓舟139护照E1'));
  expect(modal.mock.calls.map(([{ name }, params]) => [name, params])).toEqual([opened]);
});
