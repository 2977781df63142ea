import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { type FoundPosition } from '@app/platform/amap';
import { type Position, type RidePlace, noPlace } from '../core/car-order';
import { type CarCity } from '../core/host-config';
import { LocationService, noCity } from '../core/location.service';
import { MsgboxService } from '../core/msgbox.service';
import { PlaceService } from '../core/place.service';
import { type DepartArrivePlace } from '../core/ride-requests';
import { type Located } from '../map/open-map';

const defaultCity: CarCity = { ...noCity(), id: '2038349', name: '北京' };
/** How long the user is kept waiting for the name of the city, in milliseconds. */
const patience = 10_000;

/** Where the user is, in which city cars are called, and the departure that follows from the two. */
@Injectable()
export class Whereabouts {
  currentCity = noCity();
  /** Shared with the form and the map. */
  readonly departArrivePlace: DepartArrivePlace = { departPlace: noPlace(), arrivePlace: noPlace() };
  readonly orderLoaction: Position = { latitude: 0, longitude: 0 };

  private readonly cities = inject(LocationService);
  private readonly places = inject(PlaceService);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly locationDetailAddress = { locationAddress: noPlace(), cityId: '' };
  private centreOn?: (position: Position) => void;

  /** Follows the current city and the user's position from now on. */
  start(centreOn: (position: Position) => void): void {
    this.centreOn = centreOn;
    if (this.cities.hasSetCurrentCity()) this.currentCity = this.cities.getCurrentCity();
    this.cities.on(this.cityChanged);
  }

  stop(): void {
    this.centreOn = undefined;
    this.cities.off(this.cityChanged);
  }

  /** Takes what the map has found out. */
  async location(located: Located): Promise<void> {
    if (located.status !== 'complete') return this.setDefaultCity();
    const here = placeAt(located.result);
    this.departArrivePlace.departPlace = here;
    this.locationDetailAddress.locationAddress = { ...here };
    Object.assign(this.orderLoaction, { latitude: here.latitude, longitude: here.longitude });
    if (this.cities.hasSetCurrentCity()) this.currentCity = this.cities.getCurrentCity();
    else await this.findCity(here);
  }

  private async findCity({ latitude, longitude }: Position): Promise<void> {
    const overlay = this.overlays.loading('定位中请稍等...');
    const timer = setTimeout(() => {
      void overlay.close();
      if (!this.cities.hasSetCurrentCity()) this.msgbox.log('定位失败,请手动设置当前城市');
    }, patience);
    try {
      const city = await this.places.getCityByLocation(latitude, longitude);
      this.locationDetailAddress.cityId = city.id;
      this.suggest(city);
    } catch (error) {
      console.error(error);
      this.msgbox.log('定位失败');
      this.setDefaultCity();
    } finally {
      clearTimeout(timer);
      void overlay.close();
    }
  }

  private setDefaultCity(): void {
    this.suggest(defaultCity);
  }

  /** The user may have chosen a city meanwhile, and that stays. */
  private suggest(city: CarCity): void {
    if (!this.cities.hasSetCurrentCity()) this.cities.setCurrentCity(city);
  }

  private readonly cityChanged = (city: CarCity): void => {
    const { locationAddress, cityId } = this.locationDetailAddress;
    const { id, latitude, longitude } = city;
    this.currentCity = city;
    this.departArrivePlace.departPlace = id === cityId ? { ...locationAddress } : noPlace();
    if (id === cityId) this.centreOn?.(locationAddress);
    else if (latitude && longitude) this.centreOn?.({ latitude, longitude });
  };
}

function placeAt({ position, formattedAddress: address = '', addressComponent }: FoundPosition): RidePlace {
  const displayName = `${addressComponent?.street ?? ''}${addressComponent?.streetNumber ?? ''}`;
  return { displayName, address, detailAddress: address, latitude: position.lat, longitude: position.lng };
}
