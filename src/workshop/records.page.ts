/*
 * Loads one trip plan of the current staff member that still waits for booking and shows it with
 * its items. Each page entry calls `reload` on a `LoadedRecord` built around `getNextTrip`, and
 * the template reads value, state and error from that record. The retry button goes through the
 * same record.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { type PageHooks } from '@app/navigation';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { EOrderStatus2Text, EPlanStatus, ETripType, type AnyTripDetail } from '@models/trip';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TimePipe } from '@ui/pipes/time.pipe';
import { TitleBarComponent } from '@ui/title-bar.component';

/** The trip plan and the trip items of the user's next trip. */
@Component({
  imports: [IonContent, PageStateComponent, TimePipe, TitleBarComponent],
  template: `
    <ion-header heading="数据记录" />
    <ion-content>
      @if (trip.value; as trip) {
        @let plan = trip.plan;
        <section class="cf-card padded">
          <h2>{{ trip.staff.company?.name }} {{ trip.staff.name }}</h2>
          <p>{{ plan.deptCity }} - {{ plan.arrivalCity }}，{{ plan.startAt | time: 'MM月DD日' }}</p>
          <p>{{ states[plan.status] }}</p>
          <p>{{ plan.query?.destinationPlacesInfo?.[0]?.reason }}</p>
        </section>
        <ul class="cf-card padded" aria-label="行程明细">
          @for (detail of trip.details; track detail.id) {
            <li>{{ kinds[detail.type] }} {{ cityOf(detail) }} {{ bookings[detail.reserveStatus] }}</li>
          }
        </ul>
      }
      <page-state [state]="trip.state" [error]="trip.error" emptyText="登录后显示待预订的行程" (retry)="trip.retry()" />
    </ion-content>
  `,
})
export class RecordsPage implements PageHooks {
  private readonly models = inject(ModelsService);

  /**
   * Templates can reach only members of the class, so the lookup tables are exposed as fields.
   */
  protected readonly states = EPlanStatus;
  protected readonly kinds = ETripType;
  protected readonly bookings = EOrderStatus2Text;
  protected readonly trip = new LoadedRecord(() => this.getNextTrip());

  pageWillEnter(): void {
    void this.trip.reload();
  }

  /**
   * Gives undefined when there is no current staff member or no plan.
   */
  private async getNextTrip() {
    const staff = await Staff.getCurrent();
    // Ascending order with a limit of 1 yields the plan with the earliest start among those
    // waiting.
    const trips = await staff?.getTripPlans({
      where: { status: [EPlanStatus.WAIT_RESERVE] },
      order: [['startAt', 'asc']],
      limit: 1,
    });
    // The id is undefined without a staff member or with an empty list; the check below then ends
    // the load before any details are requested.
    const plan = await this.models.tripPlan.get(trips?.[0]?.id);
    if (!staff || !plan) return undefined;
    // Null entries are dropped because the template reads `detail.id` on each item.
    return { staff, plan, details: [...(await plan.getTripDetails())].filter((detail) => detail !== null) };
  }

  /**
   * A hotel has one city and a subsidy none; other types show a route, so 北京 and 上海 give `北京 -
   * 上海`.
   */
  protected cityOf(detail: AnyTripDetail): string {
    if (detail.type === ETripType.HOTEL) return detail.city ?? '';
    return detail.type === ETripType.SUBSIDY ? '' : `${detail.deptCity} - ${detail.arrivalCity}`;
  }
}
