import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';

/** The list is always empty, because no service knows the stops of a train. */
@Component({
  selector: 'train-station-list',
  imports: [IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="经停信息" />
    <ion-content>
      <table>
        <thead>
          <tr>
            <th scope="col">车站名称</th>
            <th scope="col">到达</th>
            <th scope="col">出发</th>
            <th scope="col">停留</th>
          </tr>
        </thead>
      </table>
      <page-state state="empty" />
    </ion-content>
  `,
  styles: `
    table {
      width: 100%;
      background: var(--cf-card);
      table-layout: fixed;
    }
    th {
      height: var(--cf-touch);
      color: var(--cf-text-soft);
      font-size: var(--cf-size-small);
    }
  `,
})
export class TrainStationListPage {}
