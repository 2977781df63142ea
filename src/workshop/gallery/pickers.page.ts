/*
 * Gives the staff, list and date pickers sample data without a server. One array of 45 `Staff`
 * objects feeds the colleague searches, the department's pages and the `ModelsService` that this
 * page provides in place of the real one. `pickItem` and `pickDate` open a dialog, wait for it and
 * change the page's state only if something was picked.
 */
import { JsonPipe } from '@angular/common';
import { Component, inject } from '@angular/core';
import { type Pager } from '@api/model';
import { DatePicker, type DatePickOptions } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { formatDate, now } from '@shared/dates';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CalendarComponent } from '@widgets/calendar/calendar.component';
import { type ListOptions } from '@widgets/modal-dialog/list-options';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { SearchListComponent } from '@widgets/search/search-list.component';
import { type FoundItem, type SearchOptions } from '@widgets/search/search-options';
import { EditSelectComponent } from '@widgets/staff/edit-select.component';
import { StaffInDepartmentComponent } from '@widgets/staff/staff-in-department.component';

const names = ['欧阳文静', '李雨桐', 'Alexandra Konstantinopoulou-Papadopoulos', '王磊', '陈思远', '赵敏', '孙浩然'];
/**
 * The ids run from s0 to s44. The seven names repeat, and from index 7 on the index is appended to
 * keep them distinct: index 8 gives '李雨桐8'. Adding 10 keeps the mobile's ending at two digits (10
 * to 54), so each number has 11.
 */
const colleagues = Array.from(
  { length: 45 },
  (_, index) =>
    new Staff({ id: `s${index}`, name: names[index % 7] + (index > 6 ? index : ''), mobile: `138000000${index + 10}` }),
);

/**
 * Resolves after 400 ms, so the waiting state of a picker lasts long enough to be seen.
 */
const answer = <T>(value: T) => new Promise<T>((resolve) => setTimeout(() => resolve(value), 400));

async function findColleagues(keyword: string): Promise<Staff[]> {
  // This keyword rejects at once, without the delay, to show how a picker handles a failed query.
  if (keyword === '错误') throw new Error('no network');
  return answer(colleagues.filter(({ name }) => name.includes(keyword)));
}

/** A page of twenty colleagues, as the server's search would return it. */
function pageOfColleagues(offset: number): Pager<Staff> {
  const page = colleagues.slice(offset, offset + 20);
  // The methods are attached to the array itself. `slice` has made a new array, so `colleagues`
  // stays unchanged.
  return Object.assign(page, {
    hasNextPage: () => offset + 20 < colleagues.length,
    // Offsets 0 and 20 lead to another page. At offset 40 the page has five people, 60 is beyond
    // 45, and the promise resolves to undefined.
    nextPage: () => answer(offset + 20 < colleagues.length ? pageOfColleagues(offset + 20) : undefined),
  }) as unknown as Pager<Staff>;
}

@Component({
  imports: [
    AntCalendarInputComponent,
    CalendarComponent,
    EditSelectComponent,
    IonContent,
    IonFooter,
    JsonPipe,
    SearchListComponent,
    StaffInDepartmentComponent,
    TitleBarComponent,
  ],
  providers: [
    {
      provide: ModelsService,
      useValue: { staff: { get: async (id: string) => colleagues.find((staff) => staff.id === id) } },
    },
  ],
  templateUrl: './pickers.page.html',
})
export class PickersPage {
  protected readonly dialogs = inject(ModalDlgService);
  private readonly dates = inject(DatePicker);

  protected picked = '';
  /**
   * No colleague has the id 'gone', so the staff lookup above resolves to undefined for it.
   */
  protected chosen = ['s1', 's2', 'gone'];
  protected overlay?: 'search' | 'chosen';
  protected readonly self = colleagues[1];
  protected readonly department = { name: '华东区域销售与市场中心', getStaffs: () => answer(pageOfColleagues(0)) };

  protected readonly staffList: ListOptions<Staff> = { query: findColleagues, placeholder: '请选择或输入审批人' };
  protected readonly hotelList: ListOptions<FoundItem> = {
    query: async (keyword) =>
      answer(
        keyword.includes('酒店')
          ? [
              { name: '外滩酒店', distance: 320 },
              { name: '上海国际会议中心东方滨江大酒店（陆家嘴地铁站店）行政楼层', distance: 12800 },
            ]
          : [],
      ),
    placeholder: '酒店名称',
  };
  protected readonly search: SearchOptions<Staff> = {
    query: findColleagues,
    placeholder: '姓名',
    checkbox: true,
    checkboxOption: { limit: 4, errMsg: '出差人数不得多于4人' },
    showAvatar: true,
    defaultId: 's1',
  };
  /**
   * Copies the settings of `search` and replaces its query, so `search` and `chosen` must be
   * initialised first. `targetIds` is the same array as `chosen`, not a copy.
   */
  protected readonly pageSearch: SearchOptions<FoundItem & { id: string }> = {
    ...this.search,
    // The index counts within the search result. Positions 0, 3, 6 and so on get no travel policy,
    // and the others get the long one.
    query: async (keyword) =>
      (await findColleagues(keyword)).map((staff, index) => ({
        id: staff.id,
        staff,
        travelPolicy: index % 3 ? { data: { name: '总监级差旅标准（华东区域）' } } : null,
      })),
    targetIds: this.chosen,
  };

  protected leaveDate = now().add(3, 'day').hour(9).minute(30).second(0).toDate();
  protected backDate = now().add(6, 'day').hour(18).minute(0).second(0).toDate();
  protected invoiceDate?: Date;
  protected birthday?: Date;
  protected told?: string | Date;
  protected readonly formatDate = formatDate;

  protected async pickItem<T extends FoundItem>(options: ListOptions<T>, type?: string): Promise<void> {
    const item = await this.dialogs.selectFromList(
      options,
      undefined,
      ['外滩酒店', '上海国际会议中心东方滨江大酒店', '浦东机场', '虹桥'],
      type,
    );
    // A dismissed dialog leaves `picked` as it was. An item without a name is shown as its string
    // form.
    if (item) this.picked = item.name ?? String(item);
  }

  protected async pickDate(
    field: 'leaveDate' | 'backDate' | 'invoiceDate' | 'birthday',
    options: DatePickOptions,
  ): Promise<void> {
    // The options come last, so a `date` among them would override the field's current value.
    const picked = await this.dates.pick({ date: this[field], ...options });
    if (picked) this[field] = picked;
  }

  protected readonly today = now();
}
