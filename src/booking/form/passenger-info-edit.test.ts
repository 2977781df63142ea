import { type AnyPageHandle, Overlays } from '@app/navigation';
import { show } from '../core/testing/show';
import { PassengerInfoEditComponent } from './passenger-info-edit.component';

const idNo = '330106199203150027';
const passenger = { staffId: 's1', fullName: '林晓舟', mobile: '138', certificateType: 1, idNo };

it.each([
  [undefined, ['LicenseTypePage', { staffId: 's1' }], '138'],
  [1, ['CreateExternalTravellerPage', { id: 's1' }], '139'],
])('writes the chosen document into the entry of a traveller of kind %j', async (itravelerType, opened, mobile) => {
  const saved = { staffId: 'x', fullName: '林小舟', mobile: '139', certificateType: 2, idNo: 'E1', lastName: 'LIN' };
  const modal = vi.fn((_: AnyPageHandle, __: unknown) => ({
    closed: new Promise((close) => setTimeout(close, 0, { data: saved })),
  }));
  const entries = [
    { ...passenger, staffId: 's0' },
    { ...passenger, idNo: '', itravelerType },
  ];
  const list = show(PassengerInfoEditComponent, { tripType: 'train', passengerInfoList: entries }, [
    { provide: Overlays, useValue: { modal } },
  ]);
  expect(list.text()).toBe(`乘车人信息林晓舟138身份证${idNo}林晓舟138添加证件信息`);

  list.buttons[1].click();
  list.buttons[1].click();
  await vi.waitFor(() => expect(entries[1]).toMatchObject({ ...saved, staffId: 's1', mobile }));
  expect(modal.mock.calls.map(([{ name }, params]) => [name, params])).toEqual([opened]);
  expect(entries[0].idNo).toBe(idNo);
});
