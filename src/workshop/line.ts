import { type AnyPageHandle, type ModalOptions, type PageArgs, type PageHandle } from '@app/navigation';

interface Opening {
  /** As what the page opens; without it, it is pushed. */
  as?: 'modal' | 'popover';
  modal?: ModalOptions;
  /** The sample person whose records the page needs, where that is not 13800000001. */
  mobile?: string;
}

/** A row of the workshop that opens a page to which nothing in the app leads. */
export interface Line extends Opening {
  title: string;
  page: AnyPageHandle;
  params?: () => unknown;
}

/** Gives sample parameters. It may `inject` services, before its first `await`, and look records up on the server. */
interface Sample<P> {
  params: () => NoInfer<P> | Promise<NoInfer<P>>;
}

/** `line('出差进度', progressPage, { params: async () => ({ tripId: await firstTripId() }) })` */
export function line<P, R>(
  title: string,
  page: PageHandle<P, R>,
  ...[options]: [] extends PageArgs<P> ? [options?: Opening & Partial<Sample<P>>] : [options: Opening & Sample<P>]
): Line {
  return { title, page, ...options };
}
