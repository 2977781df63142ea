/*
 * Loads the current member together with their active invitation link, and lets the user create,
 * stop and share that link. A loaded, created or stopped link passes through `setLink`, which
 * calls `tick` at once, so an expired link is dropped before it is shown. A timer then repeats
 * `tick` to refresh the remaining time and to remove the link when it runs out. Because loading
 * can overlap with a tap on create or stop, the loader stores its answer only if the link hasn't
 * changed in the meantime.
 */
import { Component, type OnDestroy, inject } from '@angular/core';
import { Tap } from '@app/navigation';
import { type Member, currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { type InvitedLink } from '@models/staff/invited-link';
import { EInvitedLinkStatus } from '@models/staff/staff.enums';
import { date, now } from '@shared/dates';
import { LoadedRecord } from '@shared/loaded-record';
import { reloadOnReturn } from '@ui/polling';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { QrCodeDirective } from '@widgets/qr-code/qr-code.directive';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { sharePanelPage } from '../pages';
import { countdown, offerOn, smsLink } from './invitation-texts';
import { InvitationsService } from './invitations.service';

/** Creates, shows, shares and stops the user's invitation link. */
@Component({
  imports: [IonContent, PageStateComponent, QrCodeDirective, TitleBarComponent],
  templateUrl: './staff-invited.page.html',
  styleUrl: './staff-invited.page.scss',
})
export class StaffInvitedPage extends PageBase implements OnDestroy {
  private readonly invitations = inject(InvitationsService);
  private readonly msgbox = inject(MsgboxService);
  private readonly stopping = new Tap();
  /**
   * Runs until `ngOnDestroy` clears it. Without that, the interval would go on and keep the closed
   * page in memory.
   */
  private readonly timer = setInterval(() => this.tick(), 500);

  protected readonly offer = offerOn(navigator);
  protected readonly creating = new Tap();
  protected readonly inviter = new LoadedRecord(async () => {
    const member = await currentMember();
    // Taken just before the request, so that comparing references afterwards reveals a change made
    // while the answer was on its way.
    const before = this.invitedLink;
    const active = await this.invitations.activeOf(member.staff);
    // The user may have created or stopped a link while this page was loading.
    if (this.invitedLink === before) this.setLink(active);
    return member;
  });
  protected invitedLink?: InvitedLink;
  /**
   * Meaningful only while `invitedLink` is set: when `tick` drops a link, the last text stays
   * here.
   */
  protected timeLeft = '';

  constructor() {
    super();
    reloadOnReturn(() => this.inviter.reload());
  }

  pageWillEnter(): void {
    void this.inviter.reload();
  }

  ngOnDestroy(): void {
    clearInterval(this.timer);
  }

  createLink({ staff }: Member): void {
    // If `create` fails, `setLink` isn't reached and the link on display stays as it was.
    void this.creating.run(async () => this.setLink(await this.invitations.create(staff)));
  }

  /**
   * Hides the link at once, then asks the server for a valid link: the same one if it couldn't be stopped, or one that
   * another phone has created.
   */
  async stopLink(link: InvitedLink): Promise<void> {
    this.setLink(undefined);
    const isStopped = await this.stopping.run(() => this.invitations.stop(link));
    // Both branches run the loader again. If the user creates a link before the answer arrives,
    // the loader keeps that newer link.
    await (isStopped ? this.inviter.reload() : this.inviter.restart());
  }

  showShare(inviter: Member, field: HTMLInputElement): void {
    // The two callbacks read `field.value` when the user picks them, but the text message link is
    // built now, from the value the field has as the panel opens.
    const ways = {
      sendWx: () => void this.invitations.sendWx(inviter, field.value),
      copyLink: () => void this.copyLink(field),
      sms: smsLink(navigator.userAgent, inviter.staff.name, field.value),
    };
    this.overlays.modal(sharePanelPage, ways, {
      label: '分享链接',
      cover: 'sheet',
      height: 'calc(max(190px, 11.875rem) + var(--cf-safe-bottom))',
      backdropDismiss: false,
    });
  }

  async copyLink(field: HTMLInputElement): Promise<void> {
    // Without https, and in some web views, `navigator.clipboard` is missing. The `copy` event works everywhere.
    const fill = (event: ClipboardEvent) => {
      event.clipboardData?.setData('text/plain', field.value);
      // Without this, the browser would copy the current selection and ignore the data set above.
      event.preventDefault();
    };
    // `execCommand` fires the `copy` event before it returns, so the listener is needed only
    // around that call. If it stayed, it would replace the text of later copies on the page.
    document.addEventListener('copy', fill);
    let isCopied = document.execCommand('copy');
    document.removeEventListener('copy', fill);
    // Being `async`, this turns a missing `navigator.clipboard` into a rejected promise, which
    // becomes `false` below instead of an exception.
    const write = async () => navigator.clipboard.writeText(field.value);
    if (!isCopied)
      isCopied = await write().then(
        () => true,
        () => false,
      );
    this.msgbox.log(isCopied ? '链接已复制' : '复制失败，请长按链接复制');
  }

  private setLink(link: InvitedLink | undefined): void {
    this.invitedLink = link;
    this.tick();
  }

  private tick(): void {
    const { invitedLink } = this;
    if (!invitedLink) return;
    const left = date(invitedLink.expiresTime).diff(now(), 'second');
    // A link with 90 seconds left stays and gets a new countdown text. At 0 seconds, or with any
    // status but `ACTIVE`, it is removed.
    if (left <= 0 || invitedLink.status !== EInvitedLinkStatus.ACTIVE) this.invitedLink = undefined;
    else this.timeLeft = countdown(left);
  }
}
