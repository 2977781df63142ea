/*
 * Supplies the state and the sample overlays for a page of Ionic elements. The two fields hold
 * values for controls, and each method opens one kind of overlay through the shared `Overlays`
 * service. The buttons of these overlays have no handlers, so a choice changes nothing on this
 * page. The styles are shared with the looks page, so a change to that stylesheet affects both.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonCheckbox } from '@ionic/angular/ion-checkbox';
import { IonContent } from '@ionic/angular/ion-content';
import { IonItem } from '@ionic/angular/ion-item';
import { IonItemOption } from '@ionic/angular/ion-item-option';
import { IonItemOptions } from '@ionic/angular/ion-item-options';
import { IonItemSliding } from '@ionic/angular/ion-item-sliding';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonList } from '@ionic/angular/ion-list';
import { IonSearchbar } from '@ionic/angular/ion-searchbar';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTabBar } from '@ionic/angular/ion-tab-bar';
import { IonTabButton } from '@ionic/angular/ion-tab-button';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { Overlays } from '@app/navigation';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Ionic's elements with the app's design, for cases without a CSS class of our own. */
@Component({
  imports: [
    FormsModule,
    IonCheckbox,
    IonContent,
    IonItem,
    IonItemOption,
    IonItemOptions,
    IonItemSliding,
    IonLabel,
    IonList,
    IonSearchbar,
    IonSegment,
    IonSegmentButton,
    IonTabBar,
    IonTabButton,
    IonToggle,
    IonToolbar,
    TitleBarComponent,
  ],
  templateUrl: './kit.page.html',
  styleUrl: './looks.page.scss',
})
export class KitPage {
  private readonly overlays = inject(Overlays);
  /**
   * The initial values make the segment start with a selection and the switch start turned on.
   */
  protected segment = 'trip';
  protected on = true;

  protected alert(): void {
    // A plain string is enough for a button with only a text. The object form is needed to add a
    // role.
    this.overlays.alert({
      title: '提示',
      message: '删除目的地后，预算需要重新计算，确定删除吗？',
      buttons: ['取消', { text: '确定', role: 'destructive' }],
    });
  }

  protected prompt(): void {
    // A prompt is an ordinary alert with `inputs`; there is no separate method for it.
    this.overlays.alert({
      title: '驳回理由',
      inputs: [{ name: 'reason', type: 'textarea', placeholder: '请输入驳回理由' }],
      buttons: ['取消', '确定'],
    });
  }

  protected actionSheet(): void {
    this.overlays.actionSheet({
      title: '切换企业',
      buttons: [
        { text: '澄帆科技（上海）有限公司' },
        { text: '杭州远山信息技术有限公司' },
        { text: '退出登录', role: 'destructive' },
        { text: '取消', role: 'cancel' },
      ],
    });
  }

  protected loading(): void {
    const loading = this.overlays.loading('加载中');
    // Nothing else closes this overlay, so the timer ends it after 1.5 seconds. `void` marks the
    // promise of `close` as deliberately not awaited.
    setTimeout(() => void loading.close(), 1500);
  }
}
