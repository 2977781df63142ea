import { Injectable, inject } from '@angular/core';
import { C } from '@api/config';
import { resolveRelativeUrl } from '@api/image-url';
import { ModelRegistry } from '@api/model';
import { is_wechat } from '@app/platform/clients';
import { PhoneShell } from '@app/platform/phone-shell';
import { type Member } from '@app/services/current-member';
import { WX_API } from '@app/services/messaging/wechat';
import { type InvitedLink } from '@models/staff/invited-link';
import { type Staff } from '@models/staff/staff';
import { EInvitedLinkStatus } from '@models/staff/staff.enums';
import { settings } from '@settings';
import { now } from '@shared/dates';
import { fullShare, shortShare } from './invitation-texts';

/** Creates, finds and stops the links with which people join the company. */
@Injectable({ providedIn: 'root' })
export class InvitationsService {
  private readonly phone = inject(PhoneShell);
  private readonly wechat = inject(WX_API);

  /** The invitation link that this staff member has created. Undefined if there is none or if it is no longer valid. */
  async activeOf({ id: staffId }: Staff): Promise<InvitedLink | undefined> {
    // Start to load WeChat's script, but don't wait for it, because only sharing needs it.
    if (is_wechat) void this.wechat.$resolve();
    const expiresTime = { $gt: now().format('YYYY-MM-DD HH:mm:ss') };
    const links = await ModelRegistry.invitedLink.find({
      where: { staffId, status: EInvitedLinkStatus.ACTIVE, expiresTime },
    });
    return links[0] ?? undefined;
  }

  async create(staff: Staff): Promise<InvitedLink> {
    // The link needs the full address of the app's web files. In the installed app this is `C.update`, unless
    // `C.update` is `.`. Otherwise it is the address of this page, without the query, which may contain the user's
    // login.
    const base = this.phone.present && C.update !== '.' ? C.update : location.href.split(/[?#]/)[0];
    const made = await staff.createInvitedLinkV2(base || settings.invitationBase);
    // Return the cached record, because it is updated when another phone changes the link.
    return (await ModelRegistry.invitedLink.get(made.id).catch(console.error)) ?? made;
  }

  async stop(link: InvitedLink): Promise<void> {
    link.status = EInvitedLinkStatus.FORBIDDEN;
    await link.save();
  }

  /** Shares the link in WeChat. Does nothing if WeChat isn't available. */
  async sendWx({ staff, company }: Member, link: string): Promise<void> {
    const addresses = { link, imgUrl: resolveRelativeUrl('images/logo-whiteback.png') };
    if (is_wechat) await this.wechat.$resolve();
    if (is_wechat && this.wechat.$resolved) await this.wechat.setupSharePrivate(shortShare(addresses));
    else if (this.phone.present && (await this.wechat.isInstalled())) {
      await this.wechat.setupSharePrivate(fullShare(staff.name, company.name, addresses));
    }
  }
}
