import { ECertificateType } from '../../core/booking.enums';
import { type HostCallbacks, type WriteReply } from '../../core/host-callbacks';
import { type BookingPerson, type TravellerCertificate } from '../../core/traveller';
import { ContactForm } from './contact-form';

const { ID, PASSPORT, HKMTP } = ECertificateType;
const contact = { id: 'c', name: '韩梅', mobile: '13700000002' };
const passport: TravellerCertificate = {
  ...{ id: 'passport', staffId: 'c', certificateType: PASSPORT, idNo: 'E1234', fullName: '韩梅' },
  ...{ mobile: contact.mobile, lastName: 'HAN', firstName: 'MEI', birthday: '1990-02-15', updatedAt: '2026-01-01' },
};
/** It was saved when the contact had another number. */
const card = { ...passport, id: 'card', certificateType: ID, idNo: '11010519491231002X', mobile: '13700000001' };

function setUp(params: { id?: string; companyId?: string }) {
  const done: WriteReply<never> = { code: 0, msg: '', data: '' };
  const host = {
    getTraveller: vi.fn(async () => ({
      lastCheckType: PASSPORT,
      CertificatesObj: { [ID]: card, [PASSPORT]: passport },
    })),
    getExternalStaffId: vi.fn(async () => contact),
    createExternalStaff: vi.fn(async (): Promise<WriteReply<BookingPerson>> => ({ ...done, data: contact })),
    externalStaff: vi.fn(async (): Promise<WriteReply> => done),
    createTravellerInfo: vi.fn(async () => done),
    updateTravellerInfo: vi.fn(async () => done),
  };
  return { host, form: new ContactForm(host as unknown as HostCallbacks, params) };
}

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}));

test('a new contact is made once, also when its document has to be sent again', async () => {
  const { host, form } = setUp({ companyId: 'firm' });
  Object.assign(form.userInfo, { fullName: '韩梅', mobile: contact.mobile, idNo: card.idNo });
  await form.setType(PASSPORT);
  await form.setType(ID);
  host.createTravellerInfo.mockRejectedValueOnce(new Error('系统错误'));
  await expect(form.save()).rejects.toThrow('系统错误');
  expect(await form.save()).toMatchObject({ staffId: 'c', idNo: card.idNo, birthday: '1949-12-31' });
  expect(host.createExternalStaff).toHaveBeenCalledOnce();
});

test.each([
  [-1, '手机号不能重复，请修改手机号'],
  [-2, '外部联系人手机号已被目标公司的员工使用'],
  [500, '姓名不能为空'],
])('a contact that is refused with %i gets no document', async (code, message) => {
  const { host, form } = setUp({ companyId: 'firm' });
  host.createExternalStaff.mockResolvedValue({ code, msg: '姓名不能为空', data: '' });
  await expect(form.save()).rejects.toThrow(message);
  expect(host.createTravellerInfo).not.toHaveBeenCalled();
});

test('the contact changes only with what the user changed in the document that is shown', async () => {
  const { host, form } = setUp({ id: 'c' });
  await form.open();
  await form.setType(ID);
  await form.save();
  expect(host.updateTravellerInfo).toHaveBeenCalledExactlyOnceWith(card);
  expect(host.externalStaff).not.toHaveBeenCalled();

  form.userInfo.mobile = '13700000003';
  host.externalStaff.mockResolvedValueOnce({ code: -1, msg: '', data: '号码已被使用' });
  await expect(form.save()).rejects.toThrow('号码已被使用');
  expect(host.externalStaff).toHaveBeenCalledWith('c', { name: '韩梅', mobile: '13700000003' });
  expect(host.updateTravellerInfo).toHaveBeenCalledOnce();
  expect(card.mobile).toBe('13700000001');
});

test('a further document takes over the person, but neither number nor id, also when it is chosen at once', async () => {
  const { host, form } = setUp({ id: 'c' });
  void form.open();
  void form.setType(HKMTP);
  expect(form.choseCardName).toBe('港澳通行证');
  expect(await form.isSettled()).toBe(true);
  const { id: _id, updatedAt: _at, ...person } = passport;
  expect(form.userInfo).toEqual({ ...person, certificateType: HKMTP, idNo: '' });

  Object.assign(form.userInfo, { idNo: 'H12345678', fullName: '韩小梅' });
  await form.save();
  expect(host.createTravellerInfo).toHaveBeenCalledWith({ ...person, certificateType: HKMTP, idNo: 'H12345678' });
});

test('a failed load stops the check that waited for it, and a failed opening every check', async () => {
  const { host, form } = setUp({ id: 'c' });
  host.getTraveller.mockRejectedValueOnce(new Error());
  await form.open();
  expect(await form.isSettled()).toBe(false);
  await form.open();

  host.getExternalStaffId.mockRejectedValueOnce(new Error());
  const switched = expect(form.setType(HKMTP)).rejects.toThrow();
  expect(await form.isSettled()).toBe(false);
  await switched;
  expect([form.choseCardName, form.userInfo, await form.isSettled()]).toEqual(['护照', passport, true]);
});
