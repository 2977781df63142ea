import { Injectable, inject } from '@angular/core';
import { Overlays, type PageArgs, type PageHandle } from '@app/navigation';
import { selectFromListPage } from '@app/pages';
import { type ListOptions } from './list-options';

/** Opens a page over the others and waits for what the user picks there. */
@Injectable({ providedIn: 'root' })
export class ModalDlgService {
  private readonly overlays = inject(Overlays);

  /**
   * Resolves with what the page closes with, and with nothing when it is cancelled. Never fails: a page may
   * close with a promise, and one that fails counts as cancelled.
   */
  async createDialog<P, R>({ page, scope }: { page: PageHandle<P, R>; scope: PageArgs<P>[0] }): Promise<R | undefined> {
    try {
      return await (
        await this.overlays.modal(page, scope).closed
      ).data;
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }

  selectFromList<T>(
    options: ListOptions<T>,
    value?: T,
    historyData?: string[],
    listType?: string | false,
  ): Promise<T | undefined> {
    const scope = { options, value, historyData, listType };
    return this.createDialog({ page: selectFromListPage as PageHandle<typeof scope, T>, scope });
  }
}
