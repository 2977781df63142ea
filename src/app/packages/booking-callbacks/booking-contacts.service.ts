import { Injectable, inject } from '@angular/core';
import { ERR, ERROR_CODE_C } from '@api/errors';
import { HostApi } from '@api/http/host-api';
import { type Linkman } from '@models/company/linkman';
import { ModelsService } from '@models/models.service';
import { errorText, isUnanswered } from '@shared/error-text';
import { initialsOf } from '@shared/initials';
import { storedStaff } from '@shared/login-keys';
import { urlPath } from '@shared/url-path';
import { EContactRefusal } from '../../../booking/core/booking.enums';
import { BookingFormatService } from '../booking-format.service';
import {
  type BookingPerson,
  type ContactChanges,
  type ExternalContact,
  type PeoplePage,
  type PeopleSearch,
  type TravellerCertificate,
  type WriteReply,
} from '../entry-services';
import { BookingPeopleService } from './booking-people.service';

const { MOBILE_OF_CONTACT, MOBILE_OF_STAFF, OTHER } = EContactRefusal;

/** Number of contacts per request if all contacts are needed. */
const manyContacts = 100;

/** The company's external contacts, for the booking package. */
@Injectable({ providedIn: 'root' })
export class BookingContactsService {
  private readonly host = inject(HostApi);
  private readonly contacts = inject(ModelsService).linkman;
  private readonly people = inject(BookingPeopleService);
  private readonly format = inject(BookingFormatService);

  /** Uses the user's company, and not the one in `page`. */
  async getExternalStaffList(page: PeoplePage): Promise<BookingPerson[]> {
    const companyId = storedStaff.get()?.companyId;
    if (!companyId) throw ERR.NEED_LOGIN();
    return this.people.getPage(urlPath`/api/v1/linkman/ofCompany/${companyId}`, page);
  }

  /**
   * Searches by name or initials. The server only knows names, and returns all matches at once, so there is no second
   * page.
   */
  async searchExternalStaffList({ val, pageNo }: PeopleSearch, { companyId }: PeoplePage): Promise<ExternalContact[]> {
    if (pageNo > 1) return [];
    const path = urlPath`/api/v1/linkman/byname/${val}`;
    const byName = this.format.getExternalStaff(await this.host.get(path, { params: { companyId } }));
    if (!/^[a-z]+$/i.test(val)) return byName;
    const byInitials = await this.withInitials(val.toLowerCase(), companyId);
    return [...byName, ...byInitials.filter(({ id }) => !byName.some((contact) => contact.id === id))];
  }

  async getExternalStaffId(id: string): Promise<ExternalContact | undefined> {
    const contact = await this.stored(id);
    return contact ? this.format.getExternalStaffIdInfo(contact) : undefined;
  }

  async createExternalStaff(companyId: string, document: TravellerCertificate): Promise<WriteReply<BookingPerson>> {
    const { fullName: name, mobile } = document;
    try {
      const { id } = await this.contacts.create({ companyId, name, mobile, operatorId: storedStaff.get()?.id }).save();
      return { code: 0, msg: '', data: { id, name, mobile } };
    } catch (error) {
      // If no answer has arrived, the server may still have created the contact, so don't report a refusal.
      if (isUnanswered(error)) throw error;
      const { code } = error as ERROR_CODE_C;
      const isTaken = code === MOBILE_OF_CONTACT || code === MOBILE_OF_STAFF;
      return { code: isTaken ? code : OTHER, msg: errorText(error), data: '' };
    }
  }

  async updateExternalStaff(id: string, changes: ContactChanges): Promise<WriteReply> {
    const contact = await this.need(id);
    try {
      await Object.assign(contact, changes).save();
      return { code: 0, msg: '', data: '' };
    } catch (error) {
      if (!(error instanceof ERROR_CODE_C)) throw error;
      return { code: -1, msg: error.msg, data: error.msg };
    }
  }

  async deleteExternalStaff(id: string): Promise<WriteReply> {
    await (await this.need(id)).destroy();
    return { code: 0, msg: 'ok', data: '' };
  }

  private async withInitials(letters: string, companyId: string): Promise<BookingPerson[]> {
    const found: BookingPerson[] = [];
    for (let pageNo = 1; ; pageNo++) {
      const page = await this.getExternalStaffList({ companyId, pageNo, limit: manyContacts });
      found.push(...page.filter(({ name }) => initialsOf(name).startsWith(letters)));
      if (page.length < manyContacts) return found;
    }
  }

  private async need(id: string): Promise<Linkman> {
    const contact = await this.stored(id);
    if (!contact) throw ERR.DATA_NOT_EXIST();
    return contact;
  }

  /** Asks the server and not the local cache, because a colleague may have changed or deleted the contact. */
  private stored(id: string): Promise<Linkman | null | undefined> {
    return this.contacts.getResolved(id);
  }
}
