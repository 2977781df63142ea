import { type AnyPageHandle, type ModalOptions, type PageArgs, type PageHandle } from '@app/navigation';

interface Opening {
  /** Without this option, the page is pushed on the stack. */
  as?: 'modal' | 'popover';
  modal?: ModalOptions;
  /** The mobile number of the sample user who has the data for this page. The default is 13800000001. */
  mobile?: string;
}

/** A row in the list of pages that have no link in the app. */
export interface Line extends Opening {
  title: string;
  page: AnyPageHandle;
  params?: () => unknown;
}

/**
 * Creates sample parameters for the page, for example with records from the server. The function can only use `inject`
 * before its first `await`.
 */
interface Sample<P> {
  params: () => NoInfer<P> | Promise<NoInfer<P>>;
}

/** Creates a `Line`: `line('未通过的票据', makeExpensePage, { params: aFailedTrip })` */
export function line<P, R>(
  title: string,
  page: PageHandle<P, R>,
  ...[options]: [] extends PageArgs<P> ? [options?: Opening & Partial<Sample<P>>] : [options: Opening & Sample<P>]
): Line {
  return { title, page, ...options };
}
