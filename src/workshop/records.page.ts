import { DatePipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { type PageHooks } from '@app/navigation';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { EOrderStatus2Text, EPlanStatus, ETripType, type AnyTripDetail, type TripPlan } from '@models/trip';
import { errorText } from '@shared/error-text';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Shows the signed-in person's next trip as the servers keep it: records, their references, kinds and states. */
@Component({
  imports: [DatePipe, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="数据记录" />
    <ion-content>
      @if (failure) {
        <p class="cf-card padded" role="alert">{{ failure }}</p>
      } @else if (isLoaded && !plan) {
        <p class="cf-card padded">{{ staff ? '没有待预订的行程' : '请先登录' }}</p>
      }
      @if (staff && plan) {
        <section class="cf-card padded">
          <h2>{{ staff.company?.name }} {{ staff.name }}</h2>
          <p>{{ plan.deptCity }} - {{ plan.arrivalCity }}，{{ plan.startAt | date: 'MM月dd日' }}</p>
          <p>{{ states[plan.status] }}</p>
          <p>{{ plan.query?.destinationPlacesInfo?.[0]?.reason }}</p>
        </section>
        <ul class="cf-card padded" aria-label="行程明细">
          @for (detail of details; track detail.id) {
            <li>{{ kinds[detail.type] }} {{ cityOf(detail) }} {{ bookings[detail.reserveStatus] }}</li>
          }
        </ul>
      }
    </ion-content>
  `,
})
export class RecordsPage implements PageHooks {
  private readonly models = inject(ModelsService);

  protected readonly states = EPlanStatus;
  protected readonly kinds = ETripType;
  protected readonly bookings = EOrderStatus2Text;
  protected staff?: Staff;
  protected plan?: TripPlan | null;
  protected details: AnyTripDetail[] = [];
  protected failure = '';
  protected isLoaded = false;

  async pageWillEnter(): Promise<void> {
    try {
      this.staff = await Staff.getCurrent();
      const trips = await this.staff?.getTripPlans({
        where: { status: [EPlanStatus.WAIT_RESERVE] },
        order: [['startAt', 'asc']],
        limit: 1,
      });
      this.plan = await this.models.tripPlan.get(trips?.[0]?.id);
      const details = await this.plan?.getTripDetails();
      this.details = [...(details ?? [])].filter((detail) => detail !== null);
    } catch (error) {
      this.failure = errorText(error);
    }
    this.isLoaded = true;
  }

  protected cityOf(detail: AnyTripDetail): string {
    if (detail.type === ETripType.HOTEL) return detail.city ?? '';
    return detail.type === ETripType.SUBSIDY ? '' : `${detail.deptCity} - ${detail.arrivalCity}`;
  }
}
