/*
 * Checks the requests that the services for people, contacts and cities send, and what they make
 * of the replies. The login belongs to the company `own` while the page asks for `named`, so each
 * address shows which of the two a service has used. Saving a contact goes through the shared
 * `save` mock instead of HTTP, and each test of it sets its own failure.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ERR, ERROR_CODE_C } from '@api/errors';
import { ModelsService } from '@models/models.service';
import { storedStaff } from '@shared/login-keys';
import { type CurrentUser, type TravellerCertificate } from '../entry-services';
import { BookingCitiesService } from './booking-cities.service';
import { BookingContactsService } from './booking-contacts.service';
import { BookingPeopleService } from './booking-people.service';

const save = vi.fn();
const page = { companyId: 'named', pageNo: 2, limit: 20 };
const people = () => TestBed.inject(BookingPeopleService);
const contacts = () => TestBed.inject(BookingContactsService);
const cities = () => TestBed.inject(BookingCitiesService);

// The login is stored before each test, because the services work for a signed-in user, and is
// removed again afterwards.
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: ModelsService, useValue: { linkman: { create: () => ({ save }) } } },
    ],
  });
  storedStaff.set({ companyId: 'own' });
  vi.spyOn(people(), 'getCurrentUserInfo').mockResolvedValue({ companyId: 'own' } as CurrentUser);
});
afterEach(() => storedStaff.remove());

// Each path is what must follow `/api/v1/`. The page number travels as `offset`, so page 2 gives
// `offset=2` and not 20 or 40. Characters with a meaning in addresses must be escaped: `a/b?`
// becomes `a%2Fb%3F`.
it.each<[string, () => Promise<unknown>]>([
  ['staff/ofCompany/own?limit=20&offset=2', () => people().getStaffList(page)],
  ['staff/byName/a%2Fb%3F?companyId=own&limit=20&offset=2', () => people().searchStaffList({ ...page, val: 'a/b?' })],
  ['linkman/ofCompany/own?limit=20&offset=2', () => contacts().getExternalStaffList(page)],
  [
    'linkman/byname/%23?companyId=named',
    () => contacts().searchExternalStaffList({ val: '#', pageNo: 1, limit: 20 }, page),
  ],
  ['place/search/a%2Fb', () => cities().searchCityByKey('a/b')],
  [
    'place/byLetter/B?isAbroad=false&limit=20&page=0',
    () => cities().getCitiesByLetter({ letter: 'B', page: 0, limit: 20, isAbroad: false }),
  ],
])('requests %s', async (path, ask) => {
  const answer = ask();
  // The request may go out only after some asynchronous steps, so this tries again until there is
  // exactly one.
  const sent = await vi.waitFor(() => TestBed.inject(HttpTestingController).expectOne(() => true));
  expect(sent.request.urlWithParams.split('/api/v1/')[1]).toBe(path);
  // A reply without data must give an empty list, not null.
  sent.flush({ code: 0, data: null });
  expect(await answer).toEqual([]);
});

it('finds no external contacts after the first page', async () => {
  // No reply is provided here, so the empty list has to come without waiting for one.
  expect(await contacts().searchExternalStaffList({ val: '王', pageNo: 2, limit: 20 }, page)).toEqual([]);
});

it.each([
  [new ERROR_CODE_C(-2, '已被员工使用'), { code: -2 }],
  [ERR.MOBILE_NOT_CORRECT(), { code: 500, msg: '手机号格式不正确' }],
  [new Error('连接已断开'), { code: 500, msg: '连接已断开' }],
])('reports a contact that was refused with "%s" as not saved', async (error, reply) => {
  save.mockRejectedValue(error);
  // The promise resolves even though saving failed. An error with its own code keeps it, such as
  // -2, and a plain `Error` is reported with code 500 and its message.
  expect(await contacts().createExternalStaff('own', {} as TravellerCertificate)).toMatchObject(reply);
});

it('fails if there is no answer for a new contact, because the server may have saved it', async () => {
  const broken = Object.assign(ERR.SERVER_UNAVAILABLE(), { isUnanswered: true });
  save.mockRejectedValue(broken);
  // Here the very same error must come through, so that the caller can tell an unknown outcome
  // from a refusal.
  await expect(contacts().createExternalStaff('own', {} as TravellerCertificate)).rejects.toBe(broken);
});
