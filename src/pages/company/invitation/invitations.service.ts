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

/** The links with which people join the company. */
@Injectable({ providedIn: 'root' })
export class InvitationsService {
  private readonly phone = inject(PhoneShell);
  private readonly wechat = inject(WX_API);

  /** The invitation link that this staff member has created. Undefined if there is no valid link. */
  async activeOf({ id: staffId }: Staff): Promise<InvitedLink | undefined> {
    // Don't wait for WeChat's script, because only sharing needs it.
    if (is_wechat) void this.wechat.$resolve();
    const expiresTime = { $gt: now().format('YYYY-MM-DD HH:mm:ss') };
    const links = await ModelRegistry.invitedLink.find({
      where: { staffId, status: EInvitedLinkStatus.ACTIVE, expiresTime },
    });
    return links[0] ?? undefined;
  }

  async create(staff: Staff): Promise<InvitedLink> {
    // The full address of the app's web files. The query of this page's address is removed, because it may contain the
    // user's login.
    const base = this.phone.present && C.update !== '.' ? C.update : location.href.split(/[?#]/)[0];
    const made = await staff.createInvitedLinkV2(base || settings.invitationBase);
    // The cached record is updated when another phone changes the link.
    return (await ModelRegistry.invitedLink.get(made.id).catch(console.error)) ?? made;
  }

  async stop(link: InvitedLink): Promise<void> {
    link.status = EInvitedLinkStatus.FORBIDDEN;
    await link.save();
  }

  /** Does nothing if WeChat isn't available. */
  async sendWx({ staff, company }: Member, link: string): Promise<void> {
    const addresses = { link, imgUrl: resolveRelativeUrl('images/logo-whiteback.png') };
    if (is_wechat) await this.wechat.$resolve();
    if (is_wechat && this.wechat.$resolved) await this.wechat.setupSharePrivate(shortShare(addresses));
    else if (this.phone.present && (await this.wechat.isInstalled())) {
      await this.wechat.setupSharePrivate(fullShare(staff.name, company.name, addresses));
    }
  }
}
