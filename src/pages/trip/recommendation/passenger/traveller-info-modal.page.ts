// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { travellerInfoModalPage } from '../pages';

export interface PassengerInfo {
  name: string;
  Surname?: string;
  Givenname?: string;
  /** The name of the chosen document, and the name of the field that has its number. */
  choseCardName: string;
  choseCard: string;
  [field: string]: unknown;
}

/** Asks whether a passenger's name and document are right. */
@Component({
  template: `
    <div class="cf-shade"></div>
    <section class="cf-dialog">
      <h2>请确认乘机人信息</h2>
      <p><span class="cf-soft">姓名</span> {{ userInfo.name }}</p>
      @if (userInfo.Surname) {
        <p><span class="cf-soft">姓</span> {{ userInfo.Surname }}</p>
        <p><span class="cf-soft">名</span> {{ userInfo.Givenname }}</p>
      }
      <p>
        <span class="cf-soft">{{ userInfo.choseCardName }}</span> {{ userInfo[userInfo.choseCard] }}
      </p>
      <footer>
        <button type="button" class="cf-button secondary" (click)="onDissmiss()">返回修改</button>
        <button type="button" class="cf-button" (click)="onOk()">确认正确</button>
      </footer>
    </section>
  `,
  styles: `
    p {
      overflow-wrap: anywhere;
      text-align: start;
    }
    span {
      display: inline-block;
      min-width: 3.5em;
    }
  `,
})
export class TravellerInfoModalPage {
  private readonly modal = inject<ModalRef<0 | 1>>(ModalRef);
  protected readonly userInfo = pageParams(travellerInfoModalPage).userInfo;

  onDissmiss(): void {
    void this.modal.close(0);
  }

  onOk(): void {
    void this.modal.close(1);
  }
}
