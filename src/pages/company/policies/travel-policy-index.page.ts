/*
 * Lists the company's policies page by page, with extra requests for the figures in each row. The
 * first page is returned to the list as a whole, while later pages add their rows to the list
 * directly. Each result carries a `next` function that knows the number of the following page, or
 * undefined at the end. The default policy is drawn from `defaultRow` in a section of its own, so
 * the template skips it among the other rows.
 */
import { Component, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { type ListPage, PagedList } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { showPolicyPage } from '../pages';
import { PolicyRowComponent } from './policy-row.component';
import { type PolicyRow, TravelPoliciesService } from './travel-policies.service';

/** The company's travel policies, the default one first. */
@Component({
  imports: [IonContent, ListEndComponent, PageStateComponent, PolicyRowComponent, TitleBarComponent],
  template: `
    <ion-header heading="差旅标准管理" />
    <ion-content>
      @if (defaultRow || list.state === 'filled' || list.state === 'empty') {
        <h2 class="cf-section">默认差旅标准</h2>
        <section class="cf-card">
          <policy-row [row]="defaultRow" (picked)="editpolicy(defaultRow!)" />
        </section>
      }
      <section class="cf-card">
        @for (row of list.items; track row.policy.id) {
          @if (!row.policy.isDefault) {
            <policy-row [row]="row" (picked)="editpolicy(row)" />
          }
        }
      </section>
      <page-state [state]="list.state" [error]="list.error" (retry)="list.retry()" />
      <list-end [list]="list" />
    </ion-content>
  `,
})
export class TravelPolicyIndexPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly policies = inject(TravelPoliciesService);

  protected readonly list = new PagedList<PolicyRow>(() => this.firstPage());
  /**
   * Kept during a reload, so the section stays on screen until the new row replaces it.
   */
  protected defaultRow?: PolicyRow;

  pageWillEnter(): void {
    void this.list.reload();
  }

  editpolicy({ policy }: PolicyRow): void {
    void this.stack.push(showPolicyPage, { policyId: policy.id });
  }

  /** The default policy appears as soon as it is loaded. The other policies appear together. */
  private async firstPage(): Promise<ListPage<PolicyRow>> {
    const { policies, hasNextPage } = await this.policies.page();
    const rows = policies.map(async (policy) => {
      const row = await this.policies.rowOf(policy);
      if (policy.isDefault) this.defaultRow = row;
      return row;
    });
    // The rows keep the server's order, whichever is loaded first. The default policy is among
    // them, so a company with no other policy still has a list that isn't empty.
    return { items: await Promise.all(rows), next: hasNextPage ? () => this.furtherPage(2) : undefined };
  }

  /** Adds each row to the list as soon as it is loaded, so the returned page has no items. */
  private async furtherPage(p: number): Promise<ListPage<PolicyRow>> {
    // Held from before the first wait. If a reload gives the list a new array meanwhile, late rows
    // go to the old array and don't mix with the new ones.
    const shown = this.list.items;
    const { policies, hasNextPage } = await this.policies.page(p);
    await Promise.all(
      policies.map(async (policy) => {
        const row = await this.policies.rowOf(policy);
        // A policy added between two requests can shift the pages, so that one comes twice, and
        // the template needs unique ids for tracking. Nothing is awaited between the check and
        // `push`, so two rows can't interfere.
        if (!shown.some((each) => each.policy.id === policy.id)) shown.push(row);
      }),
    );
    return { items: [], next: hasNextPage ? () => this.furtherPage(p + 1) : undefined };
  }
}
