import { Injectable, inject } from '@angular/core';
import { Overlays, type PageArgs, type PageHandle } from '@app/navigation';
import { type LandmarkOptions, type MapPlace } from '../map/map-params';
import { mapPage, searchPage, selectFromListPage } from '../pages';
import { type SearchOptions } from '../search/search-options';
import { type ListOptions, type ListParams } from './list-options';

@Injectable({ providedIn: 'root' })
export class ModalDlgService {
  private readonly overlays = inject(Overlays);

  /** Resolves with undefined if the user cancels, or if the modal's result is a promise that rejects. */
  async createDialog<P, R>(dialog: { page: PageHandle<P, R>; scope: PageArgs<P>[0] }): Promise<R | undefined> {
    try {
      const { data } = await this.overlays.modal(dialog.page, dialog.scope).closed;
      return await data;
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
    return this.createDialog({
      page: selectFromListPage as PageHandle<ListParams<T>, T>,
      scope: { options, value, historyData, listType },
    });
  }

  /** The map writes the chosen position into `options`. */
  selectMapPoint(options: LandmarkOptions, value?: string): Promise<MapPlace | undefined> {
    return this.createDialog({ page: mapPage, scope: { options, value } });
  }

  /** The ids of the chosen people are stored in `options.targetIds`. */
  selectSearchList<T extends { id: string }>(options: SearchOptions<T>): Promise<void> {
    return this.createDialog({ page: searchPage, scope: { options } });
  }
}
