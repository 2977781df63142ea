import { TestBed } from '@angular/core/testing';
import { type Company } from '@models/company/company';
import { Department } from '@models/company/department';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { StaffAdminService } from './staff-admin.service';
import { emptyForm } from './staff-form';

const lost = Object.assign(new Error('服务器连接已断开'), { isUnanswered: true });
const refused = new Error('名额已满');
const sales = new Department({ id: 'd1' });

describe('a new colleague', () => {
  let service: StaffAdminService;
  const added = new Staff({ id: 's1' });
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [{ provide: ModelsService, useValue: {} }] });
    service = TestBed.inject(StaffAdminService);
  });
  afterEach(() => vi.restoreAllMocks());

  it.each<[what: string, failure: Error, there: Staff[], outcome: Staff | Error]>([
    ['has taken in without an answer', lost, [added], added],
    ['may still take in', lost, [], lost],
    ['refuses', refused, [added], refused],
  ])('whom the server %s', async (_, failure, there, outcome) => {
    vi.spyOn(Staff.prototype, 'save').mockRejectedValue(failure);
    const company = { id: 'c1', getStaffs: async () => there } as unknown as Company;
    const form = { ...emptyForm(), name: '阮青', mobile: '13512345678' };
    expect(await service.add(company, form).catch((error) => error)).toBe(outcome);
  });

  it.each([
    ['once more, where the connection has ended before it was done', lost, [], 2],
    ['not again, where it has ended after that', lost, [sales], 1],
    ['not again, where that is refused', refused, [], 1],
  ])('is put into departments %s', async (_, failure, found, times) => {
    const addDepartment = vi.fn().mockRejectedValueOnce(failure);
    const staff = { addDepartment, getDepartments: async () => found } as unknown as Staff;
    await service.join(staff, [sales]).catch(() => {});
    expect(addDepartment).toHaveBeenCalledTimes(times);
  });
});
