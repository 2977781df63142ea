import { DestroyRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '@api/api-init.service';
import { Overlays, PAGE_PARAMS, PageStack } from '@app/navigation';
import { invoiceAdded, invoiceMoneyChanged } from '@app/services/trip-topics';
import { type TripDetailInvoice } from '@models/trip/trip-detail-invoice';
import { EventBus } from '@shared/event-bus';
import { FormChanges } from '@shared/form-changes';
import { ordersRelated } from '../topics';
import { AddInvoicePage } from './add-invoice.page';
import { type InvoiceFormComponent } from './invoice-form.component';
import { type Claim, InvoicesService } from './invoices.service';

const form = { isReady: async () => true } as InvoiceFormComponent;
const draft = { totalMoney: '12', type: 9, invoiceDateTime: new Date(), remark: '' };

/** `happened` lists the server's answers and the events in their order. */
async function open(isRefused: boolean) {
  const happened: string[] = [];
  const server = async () => {
    await Promise.resolve();
    happened.push('answer');
    if (isRefused) throw new Error('系统繁忙');
  };
  const invoice = { id: 'invoice', destroy: server } as unknown as TripDetailInvoice;
  const claim = { invoices: [invoice] } as Claim;
  const covers = { open: 0 };
  const overlays = {
    toast: () => {},
    alert: () => ({ closed: Promise.resolve({ role: 'confirm' }) }),
    loading: () => (covers.open++, { close: async () => covers.open-- }),
  };
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGE_PARAMS, useValue: { detailId: 'detail' } },
      { provide: InvoicesService, useValue: { claimOf: async () => claim, create: server, change: server } },
      { provide: Overlays, useValue: overlays },
      { provide: PageStack, useValue: {} },
      { provide: ApiInitService, useValue: {} },
    ],
  });
  const bus = TestBed.inject(EventBus);
  bus.subscribe(invoiceAdded, () => happened.push('added'), TestBed.inject(DestroyRef));
  bus.subscribe(invoiceMoneyChanged, () => happened.push('money'), TestBed.inject(DestroyRef));
  const page = TestBed.runInInjectionContext(() => new AddInvoicePage());
  page['forms'].newInvoice = draft;
  await page['claim'].reload();
  return { page, claim, invoice, bus, covers, happened };
}

type Opened = Awaited<ReturnType<typeof open>>;

describe.each<[string, (opened: Opened) => Promise<void>, topics: string[]]>([
  ['a new invoice', ({ page, claim }) => page.createInvoice(claim, form), ['added', 'money']],
  [
    'an edit',
    ({ page, invoice }) => page.saveChanges(invoice, { draft, changes: new FormChanges(draft) }, form),
    ['money'],
  ],
  ['a deletion', ({ page, invoice }) => page.deleteInvoice(invoice), ['added']],
])('%s', (_, change, topics) => {
  it.each([false, true])('is published only after the server has accepted it (refused: %s)', async (isRefused) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const opened = await open(isRefused);
    await change(opened);
    expect(opened.happened).toEqual(['answer', ...(isRefused ? [] : topics)]);
    expect(opened.covers.open).toBe(0);
  });
});

it('publishes an event when orders become invoices of its own item', async () => {
  const { bus, happened } = await open(false);
  for (const detailId of ['other', 'detail']) bus.publish(ordersRelated, detailId);
  await vi.waitFor(() => expect(happened).toEqual(['added', 'money']));
});
