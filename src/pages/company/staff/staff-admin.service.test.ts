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

describe('StaffAdminService', () => {
  let service: StaffAdminService;
  const added = new Staff({ id: 's1' });
  beforeEach(() => {
    // An empty object is enough, because add() and join() don't use the models.
    TestBed.configureTestingModule({ providers: [{ provide: ModelsService, useValue: {} }] });
    service = TestBed.inject(StaffAdminService);
  });
  // Undoes the spy on the Staff prototype, which would otherwise stay in place for later tests.
  afterEach(() => vi.restoreAllMocks());

  it.each<[what: string, failure: Error, there: Staff[], outcome: Staff | Error]>([
    ['has added the person, but its answer is lost', lost, [added], added],
    ['has not added the person before the connection broke', lost, [], lost],
    ['refuses', refused, [added], refused],
  ])('add() returns the right result if the server %s', async (_, failure, there, outcome) => {
    // The spy sits on the prototype because add() creates its own Staff object, which the test
    // can't reach beforehand.
    vi.spyOn(Staff.prototype, 'save').mockRejectedValue(failure);
    const company = { id: 'c1', getStaffs: async () => there } as unknown as Company;
    const form = { ...emptyForm(), name: '阮青', mobile: '13512345678' };
    // Turning a rejection into a value lets one identity check cover both outcomes.
    expect(await service.add(company, form).catch((error) => error)).toBe(outcome);
  });

  it.each([
    ['again if the connection breaks before the server has done it', lost, [], 2],
    ['only once if the connection breaks after that', lost, [sales], 1],
    ['only once if the server refuses', refused, [], 1],
  ])('join() adds a staff member to departments %s', async (_, failure, found, times) => {
    // Fails only the first call, so a second attempt succeeds.
    const addDepartment = vi.fn().mockRejectedValueOnce(failure);
    const staff = { addDepartment, getDepartments: async () => found } as unknown as Staff;
    await service.join(staff, [sales]).catch(() => {});
    expect(addDepartment).toHaveBeenCalledTimes(times);
  });
});
