// Nothing in the app uses this yet.
import { Component, type OnInit, inject } from '@angular/core';
import { PageStack, Tap } from '@app/navigation';
import { CommonDataService } from '@app/services/common-data.service';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CompanyService } from '../company.service';

/**
 * Shows the user's companies as radio buttons, where a tap switches at once without a confirm
 * button. The state `empty` is left out of the page state because `initCompanies` reports it with
 * an alert.
 */
@Component({
  imports: [IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="切换企业" />
    <ion-content>
      <section class="cf-card" role="radiogroup" aria-label="企业">
        @for (company of companies.value; track company.id) {
          @let isChosen = company.id === selectCompany;
          <button
            type="button"
            class="cf-row"
            role="radio"
            [attr.aria-checked]="isChosen"
            (click)="changeCompany(company.id)"
          >
            <span class="main">{{ company.name }}{{ company.choiced }}</span>
            <i [class]="isChosen ? 'icon-check-mark-block' : 'icon-radio'"></i>
          </button>
        }
      </section>
      @if (companies.state !== 'empty') {
        <page-state [state]="companies.state" [error]="companies.error" (retry)="initCompanies()" />
      }
    </ion-content>
  `,
})
export class SwitchCompanyPage extends PageBase implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly service = inject(CompanyService);
  private readonly userData = inject(CommonDataService);
  private readonly switching = new Tap({ warn: true });

  protected readonly companies = new LoadedRecord(() => this.service.ownCompanies());
  /**
   * The id of the marked company. It is undefined until the list has loaded, so no row is marked
   * before then.
   */
  protected selectCompany?: string;

  ngOnInit(): void {
    // Runs once for each instance of the page, not on every entry.
    void this.initCompanies();
  }

  /**
   * Also serves as the retry action, so the current company gets its mark after a successful
   * second attempt too.
   */
  async initCompanies(): Promise<void> {
    await this.companies.reload();
    // Has to come before the check for a value. After a failed load there may be no value either,
    // and the user would be told that they belong to no company. The page state shows the error
    // instead.
    if (this.companies.error) return;
    if (!this.companies.value) return alert('您还未加入任何企业');
    this.selectCompany = (await currentMember()).company.id;
  }

  changeCompany(id: string): void {
    // Moves the mark right away, before the switch has been carried out.
    this.selectCompany = id;
    void this.switching.run(async () => {
      // Just an explicit false keeps the page open. Any other result, including undefined, counts
      // as switched and leads back to the root page.
      if ((await this.userData.changeCompany(id)) !== false) await this.stack.popToRoot();
    });
  }
}
