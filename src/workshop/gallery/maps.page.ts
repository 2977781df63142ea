/*
 * Feeds the map widgets with fixed sample records and keeps what the page shows about them: the
 * selected name, the last landmark and a short log of events. Selecting a name empties the log, so
 * its lines date from after that choice.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { TitleBarComponent } from '@ui/title-bar.component';
import { BaiduMapComponent } from '@widgets/map/baidu-map.component';
import { type LandmarkOptions } from '@widgets/map/map-params';
import { type MapRecord } from '@widgets/map/marks';
import { SelectorMapComponent } from '@widgets/map/selector-map.component';

@Component({
  imports: [
    BaiduMapComponent,
    IonContent,
    IonFooter,
    IonSegment,
    IonSegmentButton,
    IonToolbar,
    SelectorMapComponent,
    TitleBarComponent,
  ],
  templateUrl: './maps.page.html',
})
export class MapsPage {
  protected readonly names = ['城市员工', '酒店', '地标'];
  protected shown = this.names[0];
  protected notes: string[] = [];

  /**
   * The coordinates are numbers under `latitude` and `longitude` here, while `hotels` has strings
   * under `baidulatitude` and `baidulongitude`.
   */
  protected readonly cities: MapRecord[] = [
    { cityName: '北京', name: '林晓舟(2)', latitude: 39.91, longitude: 116.4 },
    { cityName: '武汉', name: '阳文静..(12)', latitude: 30.59, longitude: 114.3 },
    { cityName: '上海', name: '沈知远(1)', latitude: 31.22, longitude: 121.46 },
  ];

  protected readonly hotels: MapRecord[] = [
    { name: '人民广场', hadLandmark: true, baidulatitude: '31.2322', baidulongitude: '121.4752' },
    { name: '云栖酒店', baidulatitude: '31.2352', baidulongitude: '121.4682' },
    { name: '海悦酒店', baidulatitude: '31.2272', baidulongitude: '121.4722' },
  ];

  protected landmark = '';
  protected readonly landmarkOptions: LandmarkOptions = { done: ({ title }) => (this.landmark = title) };

  /**
   * Converts whatever arrives to a string, so `shown` can be compared with `names`.
   */
  protected show(name: unknown): void {
    this.shown = String(name);
    this.notes = [];
  }

  protected note(name: string, value: unknown): void {
    // Null and undefined become '无', but 0 and false are written as they are. The slice keeps the
    // newest six lines, so a seventh drops the first.
    this.notes = [...this.notes, `${name} ${value ?? '无'}`].slice(-6);
  }
}
