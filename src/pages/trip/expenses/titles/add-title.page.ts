import { Component } from '@angular/core';
import { InvoiceTitle } from '@models/company/invoice-title';
import { invoiceTitlePage } from '../pages';
import { TitleForm, titleFormImports } from './title-form';

@Component({ selector: 'add-title', imports: [titleFormImports], templateUrl: './title-form.html' })
export class AddTitlePage extends TitleForm {
  protected readonly heading = '新增发票抬头';
  protected override readonly outcome = {
    at: '企业发票抬头',
    open: () => this.stack.popTo(invoiceTitlePage),
  };

  protected obtain(): InvoiceTitle {
    return InvoiceTitle.create();
  }
}
