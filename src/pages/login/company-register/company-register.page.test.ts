import { TestBed } from '@angular/core/testing';
import { APIClient } from '@api/rpc/api-client';
import { Overlays, PAGE_PARAMS, PageStack } from '@app/navigation';
import { CompanyRegisterPage } from './company-register.page';

it('fills in and locks the promotion code that the page was opened with, once the servers answer', async () => {
  let answer!: () => void;
  vi.spyOn(APIClient.prototype, 'require').mockImplementation((_, loaded) => void (answer = () => loaded?.(null, {})));
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGE_PARAMS, useValue: { promoCode: 'SPRING' } },
      { provide: PageStack, useValue: {} },
      { provide: Overlays, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(CompanyRegisterPage);
  const field = async () => {
    fixture.detectChanges();
    await fixture.whenStable();
    const { value, disabled } = fixture.nativeElement.querySelector('input[name=promoCode]');
    return { value, disabled };
  };
  expect(await field()).toEqual({ value: '', disabled: false });
  answer();
  await vi.waitFor(async () => expect(await field()).toEqual({ value: 'SPRING', disabled: true }));
});
