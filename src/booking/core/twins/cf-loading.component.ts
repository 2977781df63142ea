// Only the workshop uses this.
import { Component } from '@angular/core';
import { IonSpinner } from '@ionic/angular/ion-spinner';
import { CfLoading } from '@ui/loading/loading.components';

/** The box that follows the app's loading counter, with a word below the spinner. */
@Component({
  selector: 'cf-loading',
  imports: [IonSpinner],
  templateUrl: '../../../ui/loading/cf-loading.html',
  styleUrl: '../../../ui/loading/cf-loading.scss',
})
export class CfLoadingComponent extends CfLoading {
  protected override readonly text = '加载中';
}
