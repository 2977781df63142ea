import { Directive, inject } from '@angular/core';
import { type OverlayButton, Tap } from '@app/navigation';
import { CommonDataService } from '@app/services/common-data.service';
import { PageBase } from '@app/services/page-base';
import { EAllowLogin } from '@models/company/company.enums';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { OwnAccountService } from './own-account.service';

/** Base class of the pages that show the user's current company and can switch to another one. */
@Directive()
export abstract class CompanyPage extends PageBase {
  private readonly userData = inject(CommonDataService);
  protected readonly account = inject(OwnAccountService);
  protected readonly msgbox = inject(MsgboxService);
  protected readonly changing = new Tap({ warn: true });

  /** Whether the user belongs to several companies, including those that don't allow a login. */
  companysLength = false;
  /** A button for each company that the user can switch to. */
  companies: OverlayButton[] = [];

  /** Called after a switch to another company, even if the switch has failed. */
  protected abstract reload(): Promise<void>;

  async getCompanies(): Promise<void> {
    const all = await this.account.getCompanies();
    this.companysLength = all.length > 1;
    const usable = this.companysLength ? all.filter(({ allowLogin }) => allowLogin === EAllowLogin.ALLOWED) : [];
    this.companies = usable.map(({ id, name }) => ({ text: name, handler: () => void this.changeCompany(id) }));
  }

  /** The buttons in `more` appear below the companies. */
  protected chooseCompany(title?: string, ...more: OverlayButton[]): void {
    if (!this.companysLength) return;
    this.overlays.actionSheet({ title, buttons: [...this.companies, ...more] });
  }

  async changeCompany(id: string): Promise<void> {
    await this.changing.run(() => this.userData.changeCompany(id));
    await this.reload();
  }
}
