import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { type FoundPosition } from '@app/platform/amap';
import { type Position, type RidePlace, noPlace } from '../core/car-order';
import { type CarCity } from '../core/host-config';
import { LocationService, noCity } from '../core/location.service';
import { MsgboxService } from '../core/msgbox.service';
import { PlaceService } from '../core/place.service';
import { type DepartArrivePlace } from '../core/ride-requests';
import { latest } from '@shared/latest';
import { type Located } from '../map/open-map';

const defaultCity: CarCity = { ...noCity(), id: '2038349', name: '北京' };
/** After these milliseconds without a current city, the app asks the user to choose one. */
const cityTimeout = 10_000;

/**
 * The user's position, the current city, and the suggested start of a ride. A start that the user has chosen stays
 * until the city changes.
 */
@Injectable()
export class Whereabouts {
  currentCity = noCity();
  /** The map reads the places that the form writes into this object. */
  readonly departArrivePlace: DepartArrivePlace = { departPlace: noPlace(), arrivePlace: noPlace() };
  readonly orderLoaction: Position = { latitude: 0, longitude: 0 };

  private readonly cities = inject(LocationService);
  private readonly places = inject(PlaceService);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly locationDetailAddress = { locationAddress: noPlace(), cityId: '' };
  /** The last suggested start. If `departPlace` is another object, the user has chosen it. */
  private suggestedStart = this.departArrivePlace.departPlace;
  private readonly newest = latest();
  private centreOn?: (position: Position) => void;

  start(centreOn: (position: Position) => void): void {
    this.centreOn = centreOn;
    if (this.cities.hasSetCurrentCity()) this.currentCity = this.cities.getCurrentCity();
    this.cities.on(this.cityChanged);
  }

  stop(): void {
    this.centreOn = undefined;
    this.cities.off(this.cityChanged);
  }

  async location(located: Located): Promise<void> {
    if (located.status !== 'complete') return this.setDefaultCity();
    const here = placeAt(located.result);
    Object.assign(this.orderLoaction, { latitude: here.latitude, longitude: here.longitude });
    if (this.cities.hasSetCurrentCity()) this.currentCity = this.cities.getCurrentCity();
    await this.newest(
      () => this.findCity(here),
      (city) => {
        if (city) Object.assign(this.locationDetailAddress, { locationAddress: here, cityId: city.id });
        if (this.cities.hasSetCurrentCity()) this.fillStart();
        else this.cities.setCurrentCity(city ?? defaultCity);
      },
    );
  }

  private async findCity({ latitude, longitude }: Position): Promise<CarCity | undefined> {
    const isAwaited = !this.cities.hasSetCurrentCity();
    const overlay = isAwaited ? this.overlays.loading('定位中请稍等...') : undefined;
    const timer = setTimeout(() => {
      void overlay?.close();
      if (!this.cities.hasSetCurrentCity()) this.msgbox.log('定位失败,请手动设置当前城市');
    }, cityTimeout);
    try {
      return await this.places.getCityByLocation(latitude, longitude);
    } catch (error) {
      console.error(error);
      if (isAwaited) this.msgbox.log('定位失败');
      return undefined;
    } finally {
      clearTimeout(timer);
      void overlay?.close();
    }
  }

  private setDefaultCity(): void {
    if (!this.cities.hasSetCurrentCity()) this.cities.setCurrentCity(defaultCity);
  }

  /** Suggests the user's position as the start, unless the user has chosen another city or start. */
  private fillStart(): void {
    if (this.departArrivePlace.departPlace !== this.suggestedStart) return;
    const { locationAddress, cityId } = this.locationDetailAddress;
    this.suggestedStart = cityId === this.currentCity.id ? { ...locationAddress } : noPlace();
    this.departArrivePlace.departPlace = this.suggestedStart;
  }

  private readonly cityChanged = (city: CarCity): void => {
    const { locationAddress, cityId } = this.locationDetailAddress;
    const { id, latitude, longitude } = city;
    // `fillStart` only replaces suggested starts. In a new city, it should replace any start.
    if (id !== this.currentCity.id) this.suggestedStart = this.departArrivePlace.departPlace;
    this.currentCity = city;
    this.fillStart();
    if (id === cityId) this.centreOn?.(locationAddress);
    else if (latitude && longitude) this.centreOn?.({ latitude, longitude });
  };
}

function placeAt({ position, formattedAddress: address = '', addressComponent }: FoundPosition): RidePlace {
  const displayName = `${addressComponent?.street ?? ''}${addressComponent?.streetNumber ?? ''}`;
  return { displayName, address, detailAddress: address, latitude: position.lat, longitude: position.lng };
}
