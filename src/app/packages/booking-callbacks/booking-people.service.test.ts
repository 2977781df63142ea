/*
 * Checks two promises of `BookingPeopleService`: a document survives the way to the booking
 * package and back, and the user's data arrives even without coins. The first test reads a
 * passport with `getTraveller`, changes it and saves it with `saveDocument`. The second calls
 * `getCurrentUserInfo` twice, with a failing and then a working coin service.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { CoinService } from '@app/services/coin.service';
import { ECompanyBudgetType } from '@models/company/company.enums';
import { IdentityInfo } from '@models/staff/identity-info';
import { Staff } from '@models/staff/staff';
import { ECertificateType } from '@models/staff/staff.enums';
import { BookingPeopleService } from './booking-people.service';

it('saves all fields of a document from the booking package, but under the stored id', async () => {
  const { PASSPORT } = ECertificateType;
  // This instant is midnight of 15 February at UTC+8, so the package has to see '1990-02-15', and
  // saving that day has to lead back to the same instant.
  const birthday = new Date('1990-02-14T16:00:00Z');
  const values = { staffId: 's', certificateType: PASSPORT, fullName: '林晓舟', idNo: 'E1234', birthday };
  const stored = new IdentityInfo({ ...values, id: 'passport', updatedAt: new Date(1), expiryDate: new Date(2) });
  // Answers only the query for a passport. The other document types get null, so the traveller has
  // a single document.
  const getIdentityInfoBy = async (which: object) => (JSON.stringify(which).includes(`:${PASSPORT}`) ? stored : null);
  const updateIdentityInfo = vi.fn();
  vi.spyOn(API, 'module').mockReturnValue({ getIdentityInfoBy, updateIdentityInfo } as never);
  TestBed.configureTestingModule({ providers: [provideHttpClient()] });
  const people = TestBed.inject(BookingPeopleService);

  const [passport] = Object.values((await people.getTraveller('s')).CertificatesObj!);
  expect(passport).toMatchObject({ id: 'passport', birthday: '1990-02-15' });
  const visa = { visaNo: 'V1' };
  // The wrong id stands for one copied from another document; the update must still go to
  // 'passport'.
  await people.saveDocument({ ...passport, ...visa, id: 'copied' });
  const names = { lastName: '', firstName: '', mobile: '' };
  // The expected values contain neither an id nor `updatedAt`, because `saveDocument` removes both
  // before it writes.
  expect(updateIdentityInfo).toHaveBeenCalledExactlyOnceWith('passport', { ...values, ...names, ...visa });
});

it('returns the budgets of the company even if the coins cannot be loaded', async () => {
  const company = { budgetType: ECompanyBudgetType.DETAIL };
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ id: 's', accountId: 'a', companyId: 'c', company } as Staff);
  const getCoinAccountByAccountId = vi.fn().mockRejectedValue(new Error());
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), { provide: CoinService, useValue: { getCoinAccountByAccountId } }],
  });
  const people = TestBed.inject(BookingPeopleService);
  const user = { userId: 's', companyId: 'c', companyInfo: { id: 'c', ...company } };
  expect(await people.getCurrentUserInfo()).toMatchObject({ ...user, coin: undefined });
  // Only the coin service changes between the two calls, so the other fields must be equal in both
  // results.
  getCoinAccountByAccountId.mockResolvedValue({ balance: 300 });
  expect(await people.getCurrentUserInfo()).toMatchObject({ ...user, coin: 300 });
});
