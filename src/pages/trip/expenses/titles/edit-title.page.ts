import { Component } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { pageParams } from '@app/navigation';
import { type InvoiceTitle } from '@models/company/invoice-title';
import { editTitlePage } from '../pages';
import { TitleForm, titleFormImports } from './title-form';

@Component({ selector: 'edit-title', imports: [titleFormImports], templateUrl: './title-form.html' })
export class EditTitlePage extends TitleForm {
  private readonly invoiceId = pageParams(editTitlePage).invoiceId;
  protected readonly heading = '修改发票抬头';

  protected async obtain(): Promise<InvoiceTitle | null | undefined> {
    const title = await ModelRegistry.invoiceTitle.get(this.invoiceId);
    if (!title) this.msgbox.log('该发票抬头不存在');
    return title;
  }
}
