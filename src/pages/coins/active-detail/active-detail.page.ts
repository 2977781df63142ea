/*
 * Loads one activity by the id in the page's parameters and shows its rules, prepared as text by
 * `activityRules`. The loading starts when the component is initialised, and the `LoadedRecord`
 * runs it. A second action leads to the mall's index page.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { PageStack, pageParams } from '@app/navigation';
import { ActivityService } from '@app/services/activity.service';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { currentStaff } from '../current-staff';
import { activeDetailPage, mallIndexPage } from '../pages';
import { activityRules } from './activity-rules';

/** The rules of 帆币活动, the coin mall's current promotion. */
@Component({
  selector: 'app-active-detail',
  imports: [IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './active-detail.page.html',
  styleUrls: ['../banner.scss', './active-detail.page.scss'],
})
export class ActiveDetailPage implements OnInit {
  private readonly activitId = pageParams(activeDetailPage).activitId;
  private readonly activities = inject(ActivityService);
  private readonly stack = inject(PageStack);

  protected readonly rules = new LoadedRecord(() => this.getActive());

  ngOnInit(): void {
    void this.rules.reload();
  }

  async goDetail(): Promise<void> {
    // Goes back to a mall page that is already on the stack, and opens a new one only if `popTo`
    // reports that there was none.
    if (!(await this.stack.popTo(mallIndexPage))) await this.stack.push(mallIndexPage);
  }

  private async getActive() {
    // The staff member is awaited first, so if that fails, the activity isn't requested.
    await currentStaff();
    const [activity] = await this.activities.find(this.activitId);
    // Gives undefined when the search finds no activity.
    return activity && activityRules(activity);
  }
}
