// Nothing in the app uses this yet.
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { LoadingComponent, LoadingNew } from '@ui/loading/loading.components';
import { CitySplicePipe, CompanyNamePipe, KeywordPipe, MobileNumPipe, ShortNamePipe } from '@ui/pipes/names.pipes';
import { CurrencyIntPipe, DistancePipe, MoneyPipe, ToIntegerPipe, TransformUnitPipe } from '@ui/pipes/numbers.pipes';
import { AvatarComponent } from './avatar/avatar.component';
import { CalendarComponent } from './calendar/calendar.component';
import { CallCustomServiceComponent } from './call-service/call-custom-service.component';
import { AllCheckedComponent } from './choice/all-checked.component';
import { NewRadioComponent } from './choice/new-radio.component';
import { SingleCheckComponent } from './choice/single-check.component';
import { SortSelectComponent } from './choice/sort-select.component';
import { FileUploadComponent } from './file-upload/file-upload.component';
import { BaiduMapComponent } from './map/baidu-map.component';
import { SelectorMapComponent } from './map/selector-map.component';
import { FakeInputComponent } from './modal-list/fake-input.component';
import { ModalListComponent } from './modal-list/modal-list.component';
import { QrCodeDirective } from './qr-code/qr-code.directive';
import { SearchListComponent } from './search/search-list.component';
import { EditSelectComponent } from './staff/edit-select.component';
import { StaffInDepartmentComponent } from './staff/staff-in-department.component';

/** All shared components and pipes. Pages should import only those that they use. */
export const ShareModule = [
  AllCheckedComponent,
  AntCalendarInputComponent,
  AvatarComponent,
  CalendarComponent,
  BaiduMapComponent,
  CallCustomServiceComponent,
  CfIconComponent,
  CitySplicePipe,
  CompanyNamePipe,
  CurrencyIntPipe,
  DistancePipe,
  EditSelectComponent,
  FakeInputComponent,
  FileUploadComponent,
  KeywordPipe,
  LoadingComponent,
  LoadingNew,
  MobileNumPipe,
  ModalListComponent,
  MoneyPipe,
  NewRadioComponent,
  QrCodeDirective,
  SearchListComponent,
  SelectorMapComponent,
  ShortNamePipe,
  SingleCheckComponent,
  SortSelectComponent,
  StaffInDepartmentComponent,
  ToIntegerPipe,
  TransformUnitPipe,
] as const;
