/*
 * Runs the search for the current user as a record that loads, and shows the state of this search.
 * Until the state is 'failed', the template shows the start screen. After a failure, the user can
 * repeat the same search or type a password instead.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { LoadedRecord } from '@shared/loaded-record';
import { ClientUser } from '../services/messaging/client-user';

/** Covers the screen until the app knows who uses it, so nothing of the last user is visible. */
@Component({
  selector: 'client-user',
  host: { 'data-page': 'ClientUser' },
  template: `
    @if (finding.state === 'failed') {
      <main>
        <div class="cf-state" role="alert">
          <img src="assets/images/no-network.svg" alt="" />
          <h1>没能确认您的身份</h1>
          <p>请重试，或者用账号和密码登录</p>
        </div>
        <div class="cf-ways">
          <button type="button" class="cf-button" (click)="finding.retry()">重试</button>
          <button type="button" class="cf-button secondary" (click)="user.typeLogin()">密码登录</button>
        </div>
      </main>
    } @else {
      <div class="start" role="status"><img src="assets/images/logo-white.svg" alt="" />正在确认您的身份</div>
    }
  `,
})
export class ClientUserComponent implements OnInit {
  protected readonly user = inject(ClientUser);

  /**
   * The record needs no data from the search, so `true` only says that `find()` has finished. If
   * `find()` rejects, the error passes on to the record.
   */
  protected readonly finding = new LoadedRecord(async () => {
    await this.user.find();
    return true;
  });

  ngOnInit(): void {
    void this.finding.reload();
  }
}
