import { type PageArgs, type PageHandle, type PageStack } from '@app/navigation';

/** Goes back to a list of trips or requests. If the user didn't come from there, opens the list. */
export async function showList<P>(stack: PageStack, list: PageHandle<P>, ...params: PageArgs<P>): Promise<void> {
  if (!(await stack.popTo(list))) await stack.push(list, ...params);
}
