import { Injectable, inject } from '@angular/core';
import { Overlays, type PageArgs, type PageHandle } from '@app/navigation';
import { type LandmarkOptions, type MapPlace } from '../map/map-params';
import { mapPage, searchPage, selectFromListPage } from '../pages';
import { type SearchOptions } from '../search/search-options';
import { type ListOptions, type ListParams } from './list-options';

/** Opens a page in a modal and waits for the user's choice. */
@Injectable({ providedIn: 'root' })
export class ModalDlgService {
  private readonly overlays = inject(Overlays);

  /**
   * Resolves with the result of the modal, or with undefined if the user cancels. Never rejects: if the result is a
   * promise that rejects, resolves with undefined too.
   */
  async createDialog<P, R>(dialog: { page: PageHandle<P, R>; scope: PageArgs<P>[0] }): Promise<R | undefined> {
    try {
      const { data } = await this.overlays.modal(dialog.page, dialog.scope).closed;
      return await data;
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }

  /** Lets the user search a list and pick one item of it. */
  selectFromList<T>(
    options: ListOptions<T>,
    value?: T,
    historyData?: string[],
    listType?: string | false,
  ): Promise<T | undefined> {
    return this.createDialog({
      page: selectFromListPage as PageHandle<ListParams<T>, T>,
      scope: { options, value, historyData, listType },
    });
  }

  /** Lets the user pick a place on the map. The map stores the position in `options`. */
  selectMapPoint(options: LandmarkOptions, value?: string): Promise<MapPlace | undefined> {
    return this.createDialog({ page: mapPage, scope: { options, value } });
  }

  /** Lets the user search for people and choose several. Their ids are stored in `options.targetIds`. */
  selectSearchList<T extends { id: string }>(options: SearchOptions<T>): Promise<void> {
    return this.createDialog({ page: searchPage, scope: { options } });
  }
}
