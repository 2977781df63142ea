/*
 * Checks that the entity table, the stores built from it and the names of the classes agree. Spies
 * replace the methods of `API`, and `connect` keeps the hook that `ModelsService` registers, so a
 * test can play a new connection by calling it.
 */
import { TestBed } from '@angular/core/testing';
import { type ModelObject, ModelRegistry } from '@api/model';
import { API } from '@api/rpc/client';
import { decode } from '@api/rpc/wire';
import { Department } from './company/department';
import { entityTable } from './entity-table';
import { ModelsService } from './models.service';

describe('the stores of all entities', () => {
  let models: ModelsService;
  let connect: () => void;
  const getDepartment = vi.fn(async ({ id }: { id: string }) => new Department({ id, name: '研发部' }));

  beforeEach(() => {
    vi.spyOn(API, 'module').mockReturnValue({ getDepartment } as never);
    vi.spyOn(API, 'addEventListener').mockReturnValue();
    vi.spyOn(API, 'beforeConnect').mockImplementation((hook) => void (connect = hook));
    // Must come after the spies, because the constructor already passes its hook to
    // `API.beforeConnect`.
    models = TestBed.inject(ModelsService);
  });
  afterEach(() => vi.restoreAllMocks());

  it('are the same as in `ModelRegistry`, and are emptied before each connection', async () => {
    const department = await models.department.get('d');
    expect(await ModelRegistry.department.get('d')).toBe(department);
    connect();
    // `getDepartment` builds a new object for each call, so a different object shows that the
    // cache was emptied.
    expect(await ModelRegistry.department.get('d')).not.toBe(department);
    expect(API.module).toHaveBeenLastCalledWith('department');
  });

  it('have the same names in messages as in `ModelRegistry`, with one exception', () => {
    const names = Object.entries(entityTable).map(([slot, { type }]) => {
      const name = slot === 'projectStaffTravelPolicy' ? 'projectTravelPolicy' : slot;
      // For example, the slot `tripPlan` expects the names 'tripPlan' and 'TripPlan'.
      const table = name[0].toUpperCase() + name.slice(1);
      return { found: [type.$name, type.$modelname], expected: [name, table] };
    });
    expect(names.map(({ found }) => found)).toEqual(names.map(({ expected }) => expected));
  });

  it("aren't needed for records that only arrive with other answers", () => {
    // The class name in the message has underscores, unlike the slot that it must lead to.
    const reply = { __class: 'API.travel_budget_log', title: '北京 2 天' };
    const [log] = decode({ arguments: [reply], callbacks: {}, links: [] }, () => () => {}) as ModelObject[];
    expect([log.$model.$name, log.toJSON()]).toEqual([
      'travelBudgetLog',
      expect.objectContaining({ title: '北京 2 天' }),
    ]);
  });
});
