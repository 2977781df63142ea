import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, Navigation, pageParams } from '@app/navigation';
import { ActivityService } from '@app/services/activity.service';
import { IonContent } from '@ionic/angular/ion-content';
import { tabIndexPage } from '@pages/home/pages';
import { LoadedRecord } from '@shared/loaded-record';
import { TitleBarComponent } from '@ui/title-bar.component';
import { currentStaff } from '../current-staff';
import { activeDetailPage } from '../pages';
import { activityRules } from './activity-rules';

/** The rules of the running activity. Its boxes stay empty where they can't be had. */
@Component({
  selector: 'app-active-detail',
  imports: [IonContent, TitleBarComponent],
  templateUrl: './active-detail.page.html',
  styleUrls: ['../banner.scss', './active-detail.page.scss'],
})
export class ActiveDetailPage implements OnInit {
  private readonly activitId = pageParams(activeDetailPage).activitId;
  private readonly activities = inject(ActivityService);
  private readonly navigation = inject(Navigation);
  private readonly modal = inject(ModalRef, { optional: true });

  protected readonly rules = new LoadedRecord(() => this.getActive());

  ngOnInit(): void {
    void this.rules.reload();
  }

  goDetail(): void {
    void this.modal?.close();
    void this.navigation.rootStack.push(tabIndexPage, { tabIndex: 2 });
  }

  private async getActive() {
    await currentStaff();
    const [activity] = await this.activities.find(this.activitId);
    return activity && activityRules(activity);
  }
}
