import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { type TravelPolicy } from '@models/company/travel-policy';
import { policyBtnPage } from '@pages/trip/detail/pages';

@Injectable({ providedIn: 'root' })
export class TravelStandardService {
  private readonly overlays = inject(Overlays);

  /** `policy` is null if the company has set no travel standard, and undefined if this isn't known. */
  show(policy: TravelPolicy | null | undefined): void {
    if (policy !== null) this.overlays.modal(policyBtnPage, undefined);
    else this.overlays.alert({ title: '提示', message: '暂未设置差旅标准,请设置后查看', buttons: ['确定'] });
  }
}
