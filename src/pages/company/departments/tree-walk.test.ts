/*
 * Tests how `TreeWalk` moves down and up a small tree, including the state between a call and the
 * end of its loading.
 */
import { TreeWalk } from './tree-walk';

describe('TreeWalk', () => {
  // `top` is listed among its own children, and the walk has to leave it out.
  const tree: Record<string, string[]> = { top: ['a', 'b', 'top'], a: ['a1'], a1: [], b: ['b1'], b1: [] };
  let failing: string | undefined;
  let walk: TreeWalk<{ id: string }>;
  const shown = () =>
    `${walk.head?.id}: ${walk.branches.map((each) => each.department.id + (each.hasChild ? '>' : ''))}`;

  beforeEach(async () => {
    vi.spyOn(console, 'error').mockReturnValue();
    failing = undefined;
    walk = new TreeWalk(
      async () => ({ department: { id: 'top' } }),
      async ({ id }) => (id === failing ? Promise.reject(new Error()) : tree[id].map((child) => ({ id: child }))),
    );
    await walk.start();
  });

  it('changes the head at once on the way down, and together with the list on the way up', async () => {
    expect([shown(), walk.hasParent]).toEqual(['top: a>,b>', false]);
    // Not awaited yet, so that the next check sees the new head above the old list.
    const down = walk.showChild({ id: 'a' });
    expect(shown()).toBe('a: a>,b>');
    await down;
    const up = walk.backParent();
    expect([shown(), walk.hasParent]).toEqual(['a: a1', true]);
    await up;
    expect(shown()).toBe('top: a>,b>');
  });

  it('keeps the list if a level fails to load, and can continue from there', async () => {
    failing = 'a';
    await expect(walk.showChild({ id: 'a' })).rejects.toThrow();
    expect(shown()).toBe('top: a>,b>');
    failing = undefined;
    // `b` is a child of `top`, so a single step back must reach the root again. A leftover `a` in
    // the path would show up in `hasParent`.
    await walk.showChild({ id: 'b' });
    await walk.backParent();
    expect([shown(), walk.hasParent]).toEqual(['top: a>,b>', false]);
  });
});
