import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { type PolicyStandards, PolicyStandardsComponent, TravelPoliciesService } from '@pages/company';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { policyBtnPage } from '../pages';

/** Shows what a travel policy allows. */
@Component({
  imports: [IonContent, PageStateComponent, PolicyStandardsComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="travelp.value?.policy?.name ?? '差旅标准'" ownBack backText="取消" (back)="dismiss()" />
    <ion-content>
      @if (travelp.value; as standards) {
        <policy-standards [standards]="standards" />
        @if (params.isShowTitle) {
          <p class="cf-hint">注：差旅标准按出差人中最高标准执行</p>
        }
      }
      <page-state [state]="travelp.state" emptyText="暂无差旅标准" [error]="travelp.error" (retry)="travelp.retry()" />
    </ion-content>
  `,
})
export class PolicyBtnPage implements OnInit {
  private readonly modal = inject(ModalRef);
  private readonly models = inject(ModelsService);
  private readonly policies = inject(TravelPoliciesService);

  protected readonly params = pageParams(policyBtnPage) ?? {};
  protected readonly travelp = new LoadedRecord(() => this.initPage());

  ngOnInit(): void {
    void this.travelp.reload();
  }

  protected dismiss(): void {
    void this.modal.close();
  }

  private async initPage(): Promise<PolicyStandards | undefined> {
    const { staffId, tid } = this.params;
    const staff = await (staffId ? this.models.staff.get(staffId) : Staff.getCurrent());
    if (!staff) return undefined;
    const policy = (tid && (await this.policies.find(tid))) || (await staff.getTravelPolicy());
    return policy ? this.policies.standardsOf(policy) : undefined;
  }
}
