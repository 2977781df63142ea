// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { urlPath } from '@shared/url-path';
import { TitleBarComponent } from '@ui/title-bar.component';
import { bookingTap } from '../core/booking-tap';
import { ECertificateType } from '../core/booking.enums';
import { ConfigService } from '../core/config.service';
import { type CurrentUser, type Named } from '../core/host-callbacks';
import { CFHttpService } from '../core/http/cf-http.service';
import { currentDocument } from '../core/traveller';

/**
 * Gives an empty text for an empty list.
 */
const names = (records: readonly Named[]) => records.map(({ name }) => name).join('、');

/**
 * Calls the same functions of the host app as the booking package, and shows the results. Useful for testing another
 * server.
 */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="宿主回调" />
    <ion-content>
      <section class="cf-card">
        @for (title of titles; track title) {
          <button type="button" class="cf-row" (click)="ask(title)">
            <span class="main"
              >{{ title }}<small>{{ answers[title] }}</small></span
            >
          </button>
        }
      </section>
    </ion-content>
  `,
})
export class HostCallbacksPage {
  private readonly host = inject(ConfigService);
  private readonly http = inject(CFHttpService);
  private readonly asking = bookingTap();

  /**
   * Maps the title of each button to a function that calls the host and sums up the replies in one
   * text. Each gets the current user, because many calls need the id of the company.
   */
  private readonly questions: Record<string, (user: CurrentUser) => Promise<string>> = {
    当前用户: async ({ name, companyInfo, coin }) => `${name} ${companyInfo.name} ${coin}`,
    // Asks for a page of two orders, so the text counts the orders in the reply, not all orders of
    // the user.
    预订服务: async () => {
      const query = { nowPage: 1, pageSize: 2 };
      const { list } = await this.http.query<{ list: unknown[] }>(urlPath`/flight/order/list`, query);
      return `${list.length}张机票订单`;
    },
    // Takes the first match of the search and puts it before the cities under H. The search must
    // find at least one city. A city without `parents` gets empty brackets.
    城市: async () => {
      const [found] = await this.host.searchCityByKey('昆山');
      const underH = await this.host.getCitiesByLetter({ isAbroad: false, letter: 'H', limit: 3, page: 0 });
      return [found, ...underH].map(({ name, parents = [] }) => `${name}（${names(parents)}）`).join(' ');
    },
    同事: async ({ companyId }) => {
      const second = await this.host.getStaffList({ companyId, pageNo: 2, limit: 3 });
      return `${names(second)}；${names(await this.host.searchStaffList({ val: 'zmx', pageNo: 1, limit: 20 }))}`;
    },
    // The order matters: the root department gives the id for the departments below it, and the
    // first of those gives the id for the cost centres. The projects depend only on the company,
    // so they load in parallel. The root needs at least one department below it.
    部门和项目: async ({ companyId }) => {
      const root = await this.host.getRootDepartment(companyId);
      const [below, projects] = await Promise.all([
        this.host.getDepartments(root.id),
        this.host.getProjects(companyId),
      ]);
      const centres = await this.host.getCostCenter(below[0].id);
      return `${root.name}：${below.length}个部门，${projects.length}个项目，${names(centres)}`;
    },
    // The two replies differ in shape: `getReason` wraps its list in `data`, while
    // `getPremiumReason` gives the list itself. Both need at least one entry.
    事由: async ({ companyId }) => {
      const [{ data }, over] = await Promise.all([
        this.host.getReason(companyId),
        this.host.getPremiumReason(companyId),
      ]);
      return `${data[0].reason}等${data.length}项；${over[0].premiumReason}等${over.length}项`;
    },
    '外部联系人：新建、存证件、修改、删除': (user) => this.tryContact(user),
  };

  protected readonly titles = Object.keys(this.questions);
  /**
   * Filled by `ask` under the same titles. Until then a button shows no text below its title.
   */
  protected readonly answers: Record<string, string> = {};

  /**
   * Asks for the current user again at each tap. An earlier answer stays visible until the new one
   * has arrived.
   */
  protected ask(title: string): void {
    void this.asking.run(async () => {
      this.answers[title] = await this.questions[title](await this.host.getCurrentUserInfo());
    });
  }

  /** Tries the functions for external contacts with a new contact, and deletes it afterwards. */
  private async tryContact({ companyId, mobile: ownMobile }: CurrentUser): Promise<string> {
    const card = {
      ...{ staffId: '', fullName: '试用', mobile: '13700009999', birthday: '1992-03-15' },
      ...{ certificateType: ECertificateType.ID, idNo: '330106199203150027' },
    };
    const { data: made, msg } = await this.host.createExternalStaff(companyId, card);
    // Without data no contact was made, so there is nothing to delete, and the message of the host
    // is the answer.
    if (!made) return msg;
    // Reads the traveller from the host each time, so the steps below show what was stored, not
    // what was sent.
    const inUse = async () => currentDocument(await this.host.getTraveller(made.id))!;

    // Sends the same card again. Only the `code` of this reply is shown, which tells how the host
    // treats a duplicate.
    const twice = await this.host.createExternalStaff(companyId, card);
    await this.host.createTravellerInfo({ ...card, staffId: made.id });
    const first = await inUse();
    // Keeps the other properties of the first document and replaces only its type and number.
    await this.host.createTravellerInfo({ ...first, certificateType: ECertificateType.PASSPORT, idNo: 'E12345678' });
    const second = await inUse();
    await this.host.updateTravellerInfo(first);
    const third = await inUse();
    // Tries to give the contact the phone number of the current user. The next line reads the
    // number back, so the answer shows whether it has changed.
    const taken = await this.host.externalStaff(made.id, { name: '试用', mobile: ownMobile });
    const mobile = (await this.host.getExternalStaffId(made.id))?.mobile;
    // Must come after all other calls, because they need the contact.
    const deleted = await this.host.deleteExternalStaff(made.id);
    // `join` turns null and undefined into empty texts, so a missing value shows up as two spaces
    // in a row.
    return [twice.code, second.idNo, third.idNo, third.birthday, taken.data, mobile, deleted.msg].join(' ');
  }
}
