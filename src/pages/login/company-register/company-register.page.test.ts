/*
 * Renders the registration page with a promotion code in its parameters and checks that the input
 * shows the code and is disabled.
 */
import { TestBed } from '@angular/core/testing';
import { APIClient } from '@api/rpc/api-client';
import { Overlays, PAGE_PARAMS, PageStack } from '@app/navigation';
import { CompanyRegisterPage } from './company-register.page';

it('fills in and locks the promotion code from the link, even before the servers answer', async () => {
  // The client returns no module, so the page has to render without any answer from a server.
  vi.spyOn(APIClient.prototype, 'require').mockReturnValue(undefined);
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGE_PARAMS, useValue: { promoCode: 'SPRING' } },
      { provide: PageStack, useValue: {} },
      { provide: Overlays, useValue: {} },
    ],
  });
  const fixture = TestBed.createComponent(CompanyRegisterPage);
  fixture.detectChanges();
  // Form directives write the model's value to the input asynchronously, so the element is read
  // only after this wait.
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelector('input[name=promoCode]')).toMatchObject({
    value: 'SPRING',
    disabled: true,
  });
});
