/*
 * Holds sample data and state for a page of small widgets: avatars, choices, sorting, input
 * fields, loading signs and a city list. The records are fixed and the city query runs locally.
 * Choices end up in fields such as `chosen`, `sex`, `order`, `time` and `picked`, and two methods
 * start what needs waiting: the sorting popover and the loading sign.
 */
import { Component, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { LoadingComponent, LoadingNew } from '@ui/loading/loading.components';
import { KeywordPipe } from '@ui/pipes/names.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { CallCustomServiceComponent } from '@widgets/call-service/call-custom-service.component';
import { AllCheckedComponent } from '@widgets/choice/all-checked.component';
import { NewRadioComponent } from '@widgets/choice/new-radio.component';
import { type SortRecord } from '@ui/choice/sort-popover';
import { SingleCheckComponent } from '@widgets/choice/single-check.component';
import { SortSelectComponent } from '@widgets/choice/sort-select.component';
import { ModalListComponent } from '@widgets/modal-list/modal-list.component';
import { selectListTimePage } from '@widgets/pages';
import { QrCodeDirective } from '@widgets/qr-code/qr-code.directive';
import { SlidesComponent } from '@ui/slides/slides.component';
import { MobileFieldComponent } from '@widgets/mobile-field/mobile-field.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { MsgboxService } from '@widgets/toast/msgbox.service';

@Component({
  imports: [
    AllCheckedComponent,
    AvatarComponent,
    CallCustomServiceComponent,
    CfIconComponent,
    CodeFieldComponent,
    IonContent,
    KeywordPipe,
    LoadingComponent,
    LoadingNew,
    MobileFieldComponent,
    ModalListComponent,
    NewRadioComponent,
    PasswordFieldComponent,
    QrCodeDirective,
    SingleCheckComponent,
    SlidesComponent,
    SortSelectComponent,
    TitleBarComponent,
  ],
  templateUrl: './widgets.page.html',
  styleUrl: './looks.page.scss',
})
export class WidgetsPage {
  private readonly overlays = inject(Overlays);
  protected readonly msgbox = inject(MsgboxService);
  protected readonly loading = inject(CfLoadingService);

  /**
   * Covers the cases of an avatar: a name alone, a name with a colour, a picture that can't be
   * loaded and one that can. The last address is resolved against the document's base, so it also
   * holds when the app isn't served from the root.
   */
  protected readonly people = [
    { name: '欧阳文静' },
    { name: '李雨桐', avatarColor: '#0b7285' },
    { name: 'John Smith', avatarColor: '#b4442f' },
    { name: '照片缺失', avatar: 'missing.png' },
    { name: '澄帆', avatar: new URL('assets/images/app-icon.svg', document.baseURI).href },
  ];
  /**
   * Uses the objects in `people`, so that field must come first. The third option has a `name` of
   * its own instead of a `staff`.
   */
  protected readonly options = [
    { value: '10', staff: this.people[0], travelPolicy: '总监级差旅标准（华东区域，含国际出行）' },
    { value: '9', staff: this.people[1] },
    { value: '8', name: '明年协议酒店价格谈判与走访专项小组成员名单（第二批）' },
  ];
  /**
   * Holds option values, not indexes: '9' is the second option.
   */
  protected chosen = ['9'];

  protected readonly sexes = [
    { name: '男', value: 1 },
    { name: '女', value: 2 },
  ];
  protected sex = 1;

  protected readonly smsCode = new SmsCode();
  protected password = '';
  protected mobile = '';
  protected typedCode = '';

  protected readonly orders = [
    { name: '全部', value: 0 },
    { name: '待审批', value: 1 },
    { name: '已通过', value: 2 },
  ];
  /**
   * This is the very object in `orders`, not a copy, so a comparison by identity finds it.
   */
  protected order = this.orders[0];

  protected time: SortRecord = { name: '默认', value: 'updatedAtDesc' };

  protected picked = '';
  protected readonly cities = {
    // Filters by substring and wraps each match in an object: '海' gives only `{ name: '上海' }`. An
    // empty keyword matches all three cities.
    query: async (keyword: string) =>
      ['上海', '北京', '杭州'].filter((city) => city.includes(keyword)).map((name) => ({ name })),
    done: (city: { name: string }) => (this.picked = city.name),
  };

  /**
   * Opens the sorting popover with the current record selected and waits until it closes. The tap
   * event is handed over along with the parameters.
   */
  protected async chooseTime(event: Event): Promise<void> {
    const { data } = await this.overlays.popover(selectListTimePage, { selected: this.time }, event).closed;
    // Closing without a choice gives no data, and the current order stays.
    this.time = data ?? this.time;
  }

  /**
   * Each call pairs one `start` with one `end` a second later. Without the `end`, that start would
   * never be balanced.
   */
  protected load(): void {
    this.loading.start();
    setTimeout(() => this.loading.end(), 1000);
  }
}
