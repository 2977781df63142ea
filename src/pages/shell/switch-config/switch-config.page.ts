import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { C, storedConfig } from '@api/config';
import { Overlays, PageStack } from '@app/navigation';
import { PhoneShell } from '@app/platform/phone-shell';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { switchConfigSelectPage } from '../pages';
import { type Environment, type Side } from './environment';

/** Testers select from where the app loads its files, and which servers it uses. */
@Component({
  imports: [IonContent],
  template: `
    <ion-content>
      @if (selected) {
        <section class="cf-card">
          @if (isApp) {
            <button type="button" class="cf-field" (click)="selectConfig('update')">
              <span>UI:</span><span class="value">{{ selected.ui.name }}</span
              ><i class="icon-drop-right"></i>
            </button>
          }
          <button type="button" class="cf-field" (click)="selectConfig('api')">
            <span>API:</span><span class="value">{{ selected.api.name }}</span
            ><i class="icon-drop-right"></i>
          </button>
        </section>
        <div class="cf-card padded actions">
          <button type="button" class="cf-button" (click)="switchConfig()">确定</button>
          <button type="button" class="cf-button warn" (click)="cancel()">取消</button>
        </div>
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --padding-top: var(--cf-safe-top);
    }
    .actions {
      display: grid;
      gap: var(--cf-gap);
    }
  `,
})
export class SwitchConfigPage {
  readonly isApp = inject(PhoneShell).present;
  tester = false;
  selected?: { ui: Environment; api: Environment };

  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);

  constructor() {
    void this.open();
  }

  async selectConfig(side: Side): Promise<void> {
    const { selected } = this;
    if (!selected) return;
    const [list, key] = side === 'update' ? [C.UI!, 'ui' as const] : [C.API!, 'api' as const];
    const { data } = await this.overlays.modal(switchConfigSelectPage, {
      list,
      selected: selected[key],
      tester: this.tester,
      key: side,
    }).closed;
    if (data) selected[key] = data;
  }

  switchConfig(): void {
    const { ui, api } = this.selected!;
    storedConfig.set({
      ...C.$config,
      update: ui.update,
      debug: ui.debug,
      api: api.api,
      name: ui.name === api.name ? ui.name : `${ui.name}|${api.name}`,
    });
    location.reload();
  }

  cancel(): void {
    void this.stack.pop();
  }

  private async open(): Promise<void> {
    await C.$ready;
    const { UI, API, update = '', api = '', debug } = C;
    if (!UI || !API) {
      this.msgbox.log('该版本还不支持选择配置');
      this.cancel();
      return;
    }
    this.tester = !!C.tester;
    // An unlisted address, such as a tester's, gets its own entry, so it stays selected.
    this.selected = {
      ui: UI.find((each) => each.update === update) ?? { name: update, update, debug },
      api: API.find((each) => each.api === api) ?? { name: api, api },
    };
  }
}
