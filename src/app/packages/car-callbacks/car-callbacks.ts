/*
 * Supplies the car package with the host app's answers. `CfCarInitService` loads this class on the
 * package's first use and calls `handOver`, which passes one set of functions to
 * `BusinessCarService.config`. Nothing is fetched at that moment: each function does its work when
 * the package calls it, mostly by forwarding to the place, staff, user or rule service.
 */
import { Injectable, inject } from '@angular/core';
import { carApiAddress } from '@api/car-address';
import { Navigation } from '@app/navigation';
import { CommonDataService } from '@app/services/common-data.service';
import { tabIndexPage } from '@pages/home/pages';
import { withTimeout, answerTimeout } from '@shared/timeouts';
import { BusinessCarService } from '../../../car/core/business-car.service';
import { CfCarInitService } from '../cf-car-init.service';
import { CarUserService } from './car-user.service';
import { PlaceService } from './place.service';
import { StaffService } from './staff.service';
import { TokenStorage } from './token-storage';

@Injectable({ providedIn: 'root' })
export class CarCallbacks {
  private readonly cars = inject(BusinessCarService);
  private readonly places = inject(PlaceService);
  private readonly tokens = inject(TokenStorage);
  private readonly staffs = inject(StaffService);
  private readonly user = inject(CarUserService);
  private readonly rules = inject(CfCarInitService);
  private readonly navigation = inject(Navigation);
  private readonly common = inject(CommonDataService);

  handOver(): Promise<void> {
    return this.cars.config({
      getToken: () => this.common.getToken(),
      getBaseData: async () => ({ api: carApiAddress() }),
      getImgSourceUrl: async () => './assets/chengfan-business-car/images/',
      // Builds a new value on each call: at 1700000000000 ms with a random 0.417, it is
      // `S170000000000042`. The last part has one to three digits, so the length varies.
      getDeviceId: async () => `S${Date.now()}${Math.ceil(Math.random() * 100)}`,

      getCityInfo: (id) => this.places.getCity(id),
      getHotCityList: () => this.places.getHotCities(),
      searchCityByKeyword: (keyword) => this.places.search(keyword),
      // A `page` or `limit` left undefined falls back to the defaults of `getCitiesByLetter`, 1
      // and 20.
      getCitiesByLetter: ({ letter, page, limit }) => this.places.getCitiesByLetter(letter, page, limit),

      getUserInfo: (ids) => this.staffs.getStaff(ids),
      getCurrentUserInfo: () => this.user.getCurrentUserInfo(),
      // An order must contain the policy and the price limit. The staff record has both, so use it alone if the server
      // doesn't say in time whether the policy is in force.
      getRule: () => withTimeout(this.rules.getRule(), answerTimeout / 2).catch(() => this.rules.getStaffRule()),

      gotoLogin: () => this.gotoLogin(),
      goHome: () => this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex: 0 }),
      callAgain: () => this.cars.mapHome(),
    });
  }

  /**
   * Always rejects, so code that awaits it can't go on as if a login existed. The stored values go
   * first, because nothing after the `throw` runs. From then on `getAuthString` returns an empty
   * text, and `CarHttpClient` adds no login of its own.
   */
  private async gotoLogin(): Promise<never> {
    this.tokens.clearCarToken();
    this.tokens.clearLoggedToken();
    this.tokens.clearLoggedStaff();
    throw new Error('NEED LOGIN!');
  }
}
