import { Directive, inject } from '@angular/core';
import { type OverlayButton, Tap } from '@app/navigation';
import { CommonDataService } from '@app/services/common-data.service';
import { PageBase } from '@app/services/page-base';
import { EAllowLogin } from '@models/company/company.enums';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { OwnAccountService } from './own-account.service';

/** Base of the pages on which users see in which company they act, and can change to another one. */
@Directive()
export abstract class CompanyPage extends PageBase {
  private readonly userData = inject(CommonDataService);
  protected readonly account = inject(OwnAccountService);
  protected readonly msgbox = inject(MsgboxService);
  protected readonly changing = new Tap({ warn: true });

  /** Whether the user belongs to several companies, those that forbid the login included. */
  companysLength = false;
  /** The companies that the user can act in, as buttons. */
  companies: OverlayButton[] = [];

  /** Shows the page anew to whomever the user acts as now. */
  protected abstract reload(): Promise<void>;

  async getCompanies(): Promise<void> {
    const all = await this.account.getCompanies();
    this.companysLength = all.length > 1;
    const usable = this.companysLength ? all.filter(({ allowLogin }) => allowLogin === EAllowLogin.ALLOWED) : [];
    this.companies = usable.map(({ id, name }) => ({ text: name, handler: () => void this.changeCompany(id) }));
  }

  /** Lets the user choose a company. `more` stands below the companies. */
  protected chooseCompany(title?: string, ...more: OverlayButton[]): void {
    if (!this.companysLength) return;
    this.overlays.actionSheet({ title, buttons: [...this.companies, ...more] });
  }

  async changeCompany(id: string): Promise<void> {
    await this.changing.run(() => this.userData.changeCompany(id));
    await this.reload();
  }
}
