import { type PageArgs, type PageHandle, type PageStack } from '@app/navigation';

/** Goes back to `list` or, if `list` isn't open, opens it. */
export async function showList<P>(stack: PageStack, list: PageHandle<P>, ...params: PageArgs<P>): Promise<void> {
  if (!(await stack.popTo(list))) await stack.push(list, ...params);
}
