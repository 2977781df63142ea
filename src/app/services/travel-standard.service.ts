import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { type TravelPolicy } from '@models/company/travel-policy';
import { policyBtnPage } from '@pages/trip/detail/pages';

/** Shows the user's own travel standard. */
@Injectable({ providedIn: 'root' })
export class TravelStandardService {
  private readonly overlays = inject(Overlays);

  /** `policy` is the user's, and null when the company has set none. The page looks up one that is not known yet. */
  show(policy: TravelPolicy | null | undefined): void {
    if (policy !== null) this.overlays.modal(policyBtnPage, undefined);
    else this.overlays.alert({ title: '提示', message: '暂未设置差旅标准,请设置后查看', buttons: ['确定'] });
  }
}
