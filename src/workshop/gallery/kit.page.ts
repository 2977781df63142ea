import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import {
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
} from '@ionic/angular';
import { Overlays } from '@app/navigation';
import { TitleBarComponent } from '@shared/ui/title-bar.component';

/** The screen kit's own elements in the looks of the app, for what no class of ours covers. */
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
  protected segment = 'trip';
  protected on = true;

  protected alert(): void {
    this.overlays.alert({
      title: '提示',
      message: '删除目的地后，预算需要重新计算，确定删除吗？',
      buttons: ['取消', { text: '确定', role: 'destructive' }],
    });
  }

  protected prompt(): void {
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
    setTimeout(() => void loading.close(), 1500);
  }
}
