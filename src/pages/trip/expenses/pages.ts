import { page } from '@app/navigation';
import { type Staff } from '@models/staff/staff';
import { type Labels } from '@shared/labels';

export const makeExpensePage = page<{ tripId: string }>('MakeExpensePage', () =>
  import('./make-expense/make-expense.page').then((m) => m.MakeExpensePage),
);

// The invoices of one item of a trip

export const addInvoicePage = page<{ detailId: string }>('AddInvoicePage', () =>
  import('./invoices/add-invoice.page').then((m) => m.AddInvoicePage),
);
/** A popover. Returns false if the user wants to enter an invoice by hand. */
export const addInvoiceButtonPage = page<{ select_menu: boolean; detailId: string }, boolean>(
  'AddInvoiceButtonPage',
  () => import('./invoices/add-invoice-button.page').then((m) => m.AddInvoiceButtonPage),
);
/** A popover. Returns the chosen key of `choices`. */
export const invoiceChoicePage = page<{ label: string; choices: Labels; chosen?: number }, number>(
  'InvoiceChoicePage',
  () => import('./invoices/invoice-choice.page').then((m) => m.InvoiceChoicePage),
);
export const imgTemplatePage = page<{ imgUrl: string }>('ImgTemplatePage', () =>
  import('./invoices/img-template.page').then((m) => m.ImgTemplatePage),
);

// Orders with external suppliers

export const selectSupplierPage = page<{ detailId: string; staff?: Staff }>('SelectSupplierPage', () =>
  import('./suppliers/select-supplier.page').then((m) => m.SelectSupplierPage),
);
/** A modal. `id.id` is the id of the supplier. */
export const bindSupplierPage = page<{ id: { id: string } }, 'bind' | 'unbind'>('BindSupplierPage', () =>
  import('./suppliers/bind-supplier.page').then((m) => m.BindSupplierPage),
);
/** `id` is the id of the supplier. */
export const thirdPartyOrdersPage = page<{ detailId: string; id: string }>('ThirdPartyOrdersPage', () =>
  import('./suppliers/third-party-orders.page').then((m) => m.ThirdPartyOrdersPage),
);

// The company's invoice titles

export const invoiceTitlePage = page('InvoiceTitlePage', () =>
  import('./titles/invoice-title.page').then((m) => m.InvoiceTitlePage),
);
export const titleDetailPage = page<{ invoiceId: string }>('TitleDetailPage', () =>
  import('./titles/title-detail.page').then((m) => m.TitleDetailPage),
);
export const addTitlePage = page('AddTitlePage', () => import('./titles/add-title.page').then((m) => m.AddTitlePage));
export const editTitlePage = page<{ invoiceId: string }>('EditTitlePage', () =>
  import('./titles/edit-title.page').then((m) => m.EditTitlePage),
);
