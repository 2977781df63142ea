/*
 * Goes back to the list if `popTo` succeeds; otherwise pushes it with `params`, which a return
 * ignores.
 */
import { type PageArgs, type PageHandle, type PageStack } from '@app/navigation';

export async function showList<P>(stack: PageStack, list: PageHandle<P>, ...params: PageArgs<P>): Promise<void> {
  if (!(await stack.popTo(list))) await stack.push(list, ...params);
}
