// @vitest-environment jsdom
import 'zone.js';
import { ModelRegistry } from '@api/model';
import { Department } from '@models/company/department';
import { startServer, type LocalServer } from './server';
import { connectStores } from './testing/app-stores';
import { TestApp } from './testing/test-app';

/** Runs the app's record stores against this server. */
describe('the app', () => {
  let server: LocalServer;
  let app: ReturnType<typeof connectStores>;
  let companyId: string;

  beforeAll(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    server = await startServer();
    app = connectStores(server, '13800000001');
    // This comes after `connectStores`, whose session supplies the staff id. The tests limit their
    // searches to this company.
    companyId = (await ModelRegistry.staff.get(app.staffId))!.companyId;
  });
  afterAll(() => {
    // The app disconnects first; returning the promise makes the runner wait until the server has
    // closed.
    app.close();
    return server.close();
  });

  it('finds records page by page, with the records that they refer to', async () => {
    const pager = await ModelRegistry.department.find({
      where: { companyId },
      order: [['created_at', 'asc']],
      limit: 8,
    });
    const [root, other] = pager;
    // Ascending creation time puts the top department first, with no parent, and a child of it
    // second.
    expect([root?.parent, other?.parent, other?.company?.id]).toEqual([null, root, companyId]);
    expect(other?.manager?.name).toEqual(expect.any(String));
    expect(root?.createdAt).toBeInstanceOf(Date);

    // A copy is needed because `nextPage` refills the same pager and returns it, so the first page
    // would be lost.
    const first = [...pager];
    expect(await pager.nextPage()).toBe(pager);
    expect(pager.filter((each) => first.includes(each))).toEqual([]);
    // `total` counts the matches on all pages, so it equals the length of the unpaged list, not of
    // one page.
    expect(await ModelRegistry.department.all({ where: { companyId } })).toHaveLength(pager.total);
  });

  it("creates, changes and deletes a record, and shows other users' changes", async () => {
    const department = Department.create({ name: '法务部', companyId });
    await department.save();
    expect(department.id).toEqual(expect.any(String));
    // `toBe` compares identity: the registry must return the very object that was saved, not a
    // second copy of the record.
    expect(await ModelRegistry.department.get(department.id)).toBe(department);

    department.name = '法律事务部';
    await department.save();
    // The colleague has a separate connection, so the new name seen there must have reached the
    // server and not just the local object.
    const colleague = await TestApp.connect(server, '13900000001');
    const { id } = department;
    expect(await colleague.call('department.getDepartment', { id })).toMatchObject({ name: '法律事务部', companyId });

    await colleague.call('department.updateDepartment', { id, name: '合规部' });
    // Nothing here reads the department again; the new name has to arrive in the existing object
    // by itself, some time after the colleague's call.
    await vi.waitFor(() => expect(department.name).toBe('合规部'));
    colleague.close();

    await department.destroy();
    expect(await ModelRegistry.department.get(id)).toBeNull();
  });

  it('runs methods of a record that return pages of records', async () => {
    const [department] = await ModelRegistry.department.find({ where: { companyId, name: '财务部' } });
    const staffs = await department!.getStaffs();
    // A page may hold fewer records than there are, so `total` is compared instead of the page's
    // length.
    expect(staffs.total).toBe(await department!.getStaffNum());
    // Records in a page returned by a method must also be the registry's own objects.
    expect(staffs[0]).toBe(await ModelRegistry.staff.get(staffs[0]!.id));
  });
});
