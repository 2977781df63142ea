import { TestBed } from '@angular/core/testing';
import { Overlays, PageStack } from '@app/navigation';
import { type TravelPolicy } from '@models/company/travel-policy';
import { Staff } from '@models/staff/staff';
import { policyBtnPage } from '@pages/trip/detail/pages';
import { ListIndexTplPage } from './list-index-tpl.page';

it('loads the travel policy at each tap, so a new one is shown', async () => {
  const overlays = { alert: vi.fn(), modal: vi.fn() };
  const policies = [null, {} as TravelPolicy];
  const getTravelPolicy = async () => policies.shift();
  vi.spyOn(Staff, 'getCurrent').mockResolvedValue({ getTravelPolicy } as Staff);
  TestBed.configureTestingModule({
    providers: [
      { provide: Overlays, useValue: overlays },
      { provide: PageStack, useValue: {} },
    ],
  });
  const page = TestBed.runInInjectionContext(() => new ListIndexTplPage());
  await page.ngOnInit();

  await page.showTravelPolicy();
  expect(overlays.alert).toHaveBeenCalledWith({
    title: '提示',
    message: '暂未设置差旅标准,请设置后查看',
    buttons: ['确定'],
  });
  expect(overlays.modal).not.toHaveBeenCalled();
  await page.showTravelPolicy();
  expect(overlays.modal).toHaveBeenCalledWith(policyBtnPage, undefined);
  vi.restoreAllMocks();
});
