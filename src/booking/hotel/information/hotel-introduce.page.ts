import { Component } from '@angular/core';
import { ClosableCardComponent } from '../../core/closable-card.component';

/** A placeholder, because the booking service has no descriptions of hotels yet. */
@Component({
  imports: [ClosableCardComponent],
  template: `<closable-card heading="酒店介绍"><p class="cf-soft">'酒店暂未提供描述信息'</p></closable-card>`,
})
export class HotelIntroducePage {}
