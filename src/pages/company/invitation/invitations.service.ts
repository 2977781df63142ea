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

/** The links by which colleagues join the company. */
@Injectable({ providedIn: 'root' })
export class InvitationsService {
  private readonly phone = inject(PhoneShell);
  private readonly wechat = inject(WX_API);

  /** A link of this staff member's that still holds. */
  async activeOf({ id: staffId }: Staff): Promise<InvitedLink | undefined> {
    // Only sending a link needs it.
    if (is_wechat) void this.wechat.$resolve();
    const expiresTime = { $gt: now().format('YYYY-MM-DD HH:mm:ss') };
    const links = await ModelRegistry.invitedLink.find({
      where: { staffId, status: EInvitedLinkStatus.ACTIVE, expiresTime },
    });
    return links[0] ?? undefined;
  }

  async create(staff: Staff): Promise<InvitedLink> {
    // "." stands for the app's own address, which whoever gets the link needs in full. What the app was opened with stays
    // here: it may sign others in.
    const base = this.phone.present && C.update !== '.' ? C.update : location.href.split(/[?#]/)[0];
    const made = await staff.createInvitedLinkV2(base || settings.invitationBase);
    // The store's own record follows what another phone does with it.
    return (await ModelRegistry.invitedLink.get(made.id).catch(console.error)) ?? made;
  }

  async stop(link: InvitedLink): Promise<void> {
    link.status = EInvitedLinkStatus.FORBIDDEN;
    await link.save();
  }

  /** Does nothing where there is no WeChat. */
  async sendWx({ staff, company }: Member, link: string): Promise<void> {
    const addresses = { link, imgUrl: resolveRelativeUrl('images/logo-whiteback.png') };
    if (is_wechat) await this.wechat.$resolve();
    if (is_wechat && this.wechat.$resolved) await this.wechat.setupSharePrivate(shortShare(addresses));
    else if (this.phone.present && (await this.wechat.isInstalled())) {
      await this.wechat.setupSharePrivate(fullShare(staff.name, company.name, addresses));
    }
  }
}
