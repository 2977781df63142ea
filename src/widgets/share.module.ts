import { AvatarComponent } from './avatar/avatar.component';
import { CallCustomServiceComponent } from './call-service/call-custom-service.component';
import { AllCheckedComponent } from './choice/all-checked.component';
import { NewRadioComponent } from './choice/new-radio.component';
import { SingleCheckComponent } from './choice/single-check.component';
import { SortSelectComponent } from './choice/sort-select.component';
import { CfIconComponent } from './icon/cf-icon.component';
import { CfLoading, LoadingComponent, LoadingNew } from './loading/loading.components';
import { FakeInputComponent } from './modal-list/fake-input.component';
import { ModalListComponent } from './modal-list/modal-list.component';
import { CitySplicePipe, CompanyNamePipe, KeywordPipe, MobileNumPipe, ShortNamePipe } from './pipes/names.pipes';
import { CurrencyIntPipe, DistancePipe, MoneyPipe, ToIntegerPipe, TransformUnitPipe } from './pipes/numbers.pipes';
import { QrCodeDirective } from './qr-code/qr-code.directive';

/** All shared widgets and pipes, for those who need the whole. Pages import just the ones that they use. */
export const ShareModule = [
  AllCheckedComponent,
  AvatarComponent,
  CallCustomServiceComponent,
  CfIconComponent,
  CfLoading,
  CitySplicePipe,
  CompanyNamePipe,
  CurrencyIntPipe,
  DistancePipe,
  FakeInputComponent,
  KeywordPipe,
  LoadingComponent,
  LoadingNew,
  MobileNumPipe,
  ModalListComponent,
  MoneyPipe,
  NewRadioComponent,
  QrCodeDirective,
  ShortNamePipe,
  SingleCheckComponent,
  SortSelectComponent,
  ToIntegerPipe,
  TransformUnitPipe,
] as const;
