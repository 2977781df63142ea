/*
 * Renders the passenger list with stubbed modals, and checks which page a tap opens, with which
 * parameters, and what the list shows afterwards. The first two tests cover the reload after a
 * modal has closed; the last covers the choice of a document for the cities of a flight.
 */
import { type AnyPageHandle, Overlays } from '@app/navigation';
import { ECertificateType } from '../core/booking.enums';
import { ChosenTravellers } from '../core/chosen-travellers';
import { ConfigService } from '../core/config.service';
import { show } from '../core/testing/show';
import { withoutDocument } from '../core/traveller';
import { PassengerInfoEditComponent } from './passenger-info-edit.component';

it.each([
  [0, ['LicenseTypePage', { staffId: 's1' }]],
  [1, ['CreateExternalTravellerPage', { id: 's1' }]],
])('reloads a traveller of type %j after a modal has closed, even without a result', async (kind, opened) => {
  // The modal closes without `data`, so the reload can't depend on a result.
  const modal = vi.fn((_: AnyPageHandle, __: unknown) => ({ closed: Promise.resolve({}) }));
  const before = { id: 's1', name: '林晓舟', mobile: '138' };
  const after = { ...before, mobile: '139' };
  // The name and mobile are empty here, so the 139 shown later must come from `after`.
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
  // `toEqual` ignores undefined properties, so `certificateType: undefined` needn't be listed in
  // `opened`.
  expect(modal.mock.calls.map(([{ name }, params]) => [name, params])).toEqual([opened]);
});

it('the user can open a traveller again while the last change is still loading', async () => {
  const modal = vi.fn((_: AnyPageHandle, __: unknown) => ({ closed: Promise.resolve({}) }));
  // This promise never settles. If the tap waited for the reload, the second round would fail.
  const reload = vi.fn(() => new Promise(() => {}));
  const people = { list: [{ lastCheckType: 1, CertificatesObj: { 1: { staffId: 's', certificateType: 1 } } }], reload };
  const list = show(PassengerInfoEditComponent, { tripType: 'train', people }, [
    { provide: Overlays, useValue: { modal } },
  ]);
  for (const times of [1, 2]) {
    list.buttons[0].click();
    await vi.waitFor(() => expect(reload).toHaveBeenCalledTimes(times));
  }
});

const { ID, PASSPORT, HKMTP, OTHERS } = ECertificateType;

// The columns are the destination, the current document, the documents the traveller has and the
// one to open, where undefined means no change. For 香港 with both a passport and `HKMTP`, the
// passport wins because it is tried first. For 东京 `HKMTP` isn't valid, so the passport is opened
// even if the traveller has none yet.
it.each([
  ['北京', ID, [ID, PASSPORT], undefined],
  ['香港', ID, [ID], PASSPORT],
  ['香港', ID, [ID, HKMTP], HKMTP],
  ['香港', ID, [ID, PASSPORT, HKMTP], PASSPORT],
  ['香港', HKMTP, [HKMTP, PASSPORT], undefined],
  ['东京', ID, [ID, HKMTP], PASSPORT],
  ['东京', HKMTP, [HKMTP], PASSPORT],
  ['东京', OTHERS, [OTHERS], undefined],
])(
  'on a flight to %s with the document %s, of %j, a tap opens the document %s',
  async (name, lastCheckType, types, expected) => {
    // The modal never closes, so no reload follows and `people` needs no `reload`.
    const modal = vi.fn((_: AnyPageHandle, __: unknown) => ({ closed: new Promise(() => {}) }));
    const documentOf = (certificateType: ECertificateType) => ({ staffId: 's', idNo: 'E1', certificateType });
    const CertificatesObj = Object.fromEntries(types.map((type) => [type, documentOf(type)]));
    const people = { list: [{ lastCheckType, CertificatesObj }] };
    // The route has only ids, so the names that decide about `HKMTP` must come from `getCityInfo`.
    const route = { departCity: { id: '杭州' }, arriveCity: { id: name } };
    // 香港 counts as abroad here too; the component tells it apart by its name.
    const getCityInfo = async (id: string) => ({ id, name: id, isAbroad: !['杭州', '北京'].includes(id) });
    const list = show(PassengerInfoEditComponent, { tripType: 'plane', people, route }, [
      { provide: Overlays, useValue: { modal } },
      { provide: ConfigService, useValue: { getCityInfo } },
    ]);
    list.buttons[0].click();
    await vi.waitFor(() => expect(modal.mock.calls).toHaveLength(1));
    expect(modal.mock.calls[0][1]).toEqual({ staffId: 's', certificateType: expected });
  },
);
