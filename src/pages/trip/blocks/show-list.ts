import { type PageArgs, type PageHandle, type PageStack } from '@app/navigation';

/** Leads to a list of trips or requests: back to it, where the user has come from there. */
export async function showList<P>(stack: PageStack, list: PageHandle<P>, ...params: PageArgs<P>): Promise<void> {
  if (!(await stack.popTo(list))) await stack.push(list, ...params);
}
