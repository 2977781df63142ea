import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { RECOMMENDATION_NAME } from '@models/recommendation/recommendation.enums';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';

@Component({
  imports: [CallCustomServiceComponent, IonContent, TitleBarComponent],
  templateUrl: './recommend-info.page.html',
  styleUrl: './recommend-info.page.scss',
})
export class RecommendInfoPage {
  protected readonly name = RECOMMENDATION_NAME;
}
