import { Component, inject, input, viewChild } from '@angular/core';
import { Overlays } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { DropDownComponent } from '@ui/drop-down.component';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { SortSelectComponent } from '../choice/sort-select.component';
import { selectListTimePage } from '../pages';
import { WayHome } from '../way-home';
import { type StatusList, type StatusOption } from './status-list';

/**
 * A complete page for a `StatusList`. Place the cards inside the element. An element with the attribute `wayOn` is only
 * displayed if the list is empty.
 */
@Component({
  selector: 'status-list',
  imports: [
    DropDownComponent,
    IonButton,
    IonButtons,
    IonContent,
    ListEndComponent,
    PageStateComponent,
    SortSelectComponent,
    TitleBarComponent,
  ],
  templateUrl: './status-list.component.html',
  styles: 'list-end { padding-bottom: var(--cf-gap-xxl) }',
  // With this class, Ionic treats the element as a page and animates it in transitions.
  host: { class: 'ion-page' },
})
export class StatusListComponent<T, V extends string> {
  readonly list = input.required<StatusList<T, V>>();

  private readonly overlays = inject(Overlays);
  private readonly content = viewChild.required(IonContent);
  protected readonly home = new WayHome();
  /** Whether the filter is open. */
  protected statusStyle = false;

  protected statusClick(): void {
    this.statusStyle = !this.statusStyle;
  }

  protected closeBg(): void {
    this.statusStyle = false;
  }

  protected async getStatus(option: StatusOption<V>): Promise<void> {
    this.closeBg();
    await Promise.all([this.content().scrollToTop(), this.list().chooseStatus(option)]);
  }

  protected async selectTime(tap: Event): Promise<void> {
    this.closeBg();
    const { data } = await this.overlays.popover(selectListTimePage, { selected: this.list().orderSelected }, tap)
      .closed;
    if (data) await Promise.all([this.content().scrollToTop(), this.list().chooseOrder(data)]);
  }
}
