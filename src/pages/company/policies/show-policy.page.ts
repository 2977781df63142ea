/*
 * Shows the standards of the one policy whose id came with the page parameters, including its
 * price preferences. One `LoadedRecord` covers the whole chain of requests, so the page has a
 * single state, a single error and a single retry. It loads again on each entry.
 */
import { Component, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { showPolicyPage } from '../pages';
import { PolicyStandardsComponent } from './policy-standards.component';
import { TravelPoliciesService } from './travel-policies.service';

@Component({
  imports: [IonContent, PageStateComponent, PolicyStandardsComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="standards.value?.policy?.name ?? '差旅标准'" />
    <ion-content>
      @if (standards.value; as standards) {
        <policy-standards withPreference [standards]="standards" />
      }
      <page-state [state]="standards.state" [error]="standards.error" (retry)="standards.retry()" />
    </ion-content>
  `,
})
export class ShowPolicyPage extends PageBase {
  private readonly policyId = pageParams(showPolicyPage).policyId;
  private readonly policies = inject(TravelPoliciesService);

  /**
   * The steps can't run side by side, because `standardsOf` needs the loaded policy. An unknown id
   * makes `get` throw, so `standardsOf` isn't called without a policy.
   */
  protected readonly standards = new LoadedRecord(async () =>
    this.policies.standardsOf(await this.policies.get(this.policyId)),
  );

  pageWillEnter(): void {
    void this.standards.reload();
  }
}
