/*
 * Runs `Organization` against a mocked host with a small department tree, and checks the path, the
 * shown level and the states of both lists. Each test gets its own host and tree from `setUp`. The
 * tests move with `down` and `up`, which read the tree at the moment of the call, so their
 * sequence matters.
 */
import { type BookingDepartment, type CurrentUser } from '../../core/host-callbacks';
import { Organization } from './organization';

/**
 * Ids are also names here. A department without an entry, such as 前端 or 销售, has nothing below it.
 */
const below: Record<string, string[]> = { 总部: ['研发', '销售'], 研发: ['前端'] };
const department = (id: string): BookingDepartment => ({ id, name: id, companyId: 'of the root' });

function setUp() {
  const host = {
    // This company id differs from the root department's, so the test can tell which of them the
    // projects are requested with.
    getCurrentUserInfo: async () => ({ companyId: 'of the user' }) as CurrentUser,
    getRootDepartment: vi.fn(async () => department('总部')),
    getDepartments: vi.fn(async (id: string) => (below[id] ?? []).map(department)),
    getProjects: vi.fn(async () => [{ id: 'p', name: '园区' }]),
  };
  const tree = new Organization(host);
  // A "+" marks a department whose `children` is true. The mark can appear after the list itself,
  // because separate requests set it.
  const level = () => tree.departmentList.value?.map(({ name, children }) => (children ? `${name}+` : name));
  const trail = () => tree.organizeList.map(({ name }) => name);
  // Opens the first department of the level: from the top 总部, then 研发.
  const down = () => tree.getChildDepartment(tree.departmentList.value![0]);
  const up = (index: number) => tree.getOrganize(tree.organizeList[index], index);
  return { host, tree, level, trail, down, up };
}

test('the user can go down and up in the tree, and back to the top without a request', async () => {
  const { host, tree, level, trail, down, up } = setUp();
  await tree.init();
  expect(host.getProjects).toHaveBeenCalledWith('of the root');
  await down();
  await down();
  expect([trail(), level()]).toEqual([['组织架构', '总部', '研发'], ['前端']]);

  await up(1);
  // `up` doesn't wait for the requests that set `children`, so the "+" needs `waitFor`.
  await vi.waitFor(() => expect(level()).toEqual(['研发+', '销售']));
  expect(trail()).toEqual(['组织架构', '总部']);

  // From here on, the mock counts only requests made by the return to the top.
  host.getDepartments.mockClear();
  await up(0);
  expect([trail(), level()]).toEqual([['组织架构'], ['总部+']]);
  expect(host.getDepartments).not.toHaveBeenCalled();
  expect(host.getRootDepartment).toHaveBeenCalledOnce();
});

test('a late reply for a level that the user has left is ignored', async () => {
  const { host, tree, level, down, up } = setUp();
  await tree.init();
  let answer!: (departments: BookingDepartment[]) => void;
  // This must follow `init()`, which itself requests the departments below 总部 and would use up the
  // pending reply.
  host.getDepartments.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  const slow = down();
  await up(0);
  answer([department('研发')]);
  await slow;
  expect(level()).toEqual(['总部+']);
});

test('if the request for sub-departments fails, the department can still be opened', async () => {
  const { host, tree, level } = setUp();
  host.getDepartments.mockRejectedValueOnce(new Error());
  await tree.init();
  expect(level()).toEqual(['总部+']);
});

test("after the root department couldn't be loaded, a retry fills both tabs", async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { host, tree } = setUp();
  const states = () => [tree.departmentList.state, tree.projectList.state];
  // One rejection fails both lists, because both wait for the same cached root. The retry works
  // only if that failure isn't kept as the answer.
  host.getRootDepartment.mockRejectedValueOnce(new Error());
  await tree.init();
  expect(states()).toEqual(['failed', 'failed']);
  await tree.init();
  expect(states()).toEqual(['filled', 'filled']);
});
