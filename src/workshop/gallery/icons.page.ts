/*
 * Displays icons and pictures as tiles with their names, and three stamp icons at a larger size in
 * between. The icon tiles follow the keys of `names.json`, so a new entry there appears by itself,
 * while a new picture must be added to the list in the class.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import names from '@ui/theme/icons/names.json';

@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="图标和插图" />
    <ion-content>
      <section class="cf-card cf-tiles" tabindex="0" aria-label="图标">
        @for (name of icons; track name) {
          <span><i [class]="'icon-' + name"></i>{{ name }}</span>
        }
      </section>
      <section class="cf-card padded stamps">
        <i class="icon-pass" style="color: var(--cf-done)"></i>
        <i class="icon-revoke" style="color: var(--cf-text-quiet)"></i>
        <i class="icon-reject" style="color: var(--cf-warn)"></i>
      </section>
      <section class="cf-card cf-tiles" style="--columns: 2">
        @for (name of pictures; track name) {
          <span><img [src]="'assets/images/' + name + '.svg'" alt="" />{{ name }}</span>
        }
      </section>
    </ion-content>
  `,
  styles:
    'span { overflow-wrap: anywhere } img { max-width: min(150px, 100%); max-height: 150px } .stamps { font-size: 60px }',
})
export class IconsPage {
  readonly icons = Object.keys(names);
  /**
   * Names have no folder or extension: `coin` becomes `assets/images/coin.svg`. They must be
   * unique, because the template tracks the tiles by name.
   */
  readonly pictures = [
    ...['empty', 'no-network', 'success', 'failure', 'app-icon', 'night-sea'],
    ...['home-banner-1', 'home-banner-2', 'home-mall', 'coin', 'booking-0', 'booking-1', 'booking-2'],
  ];
}
