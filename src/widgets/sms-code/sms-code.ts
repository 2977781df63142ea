import { API } from '@api/rpc/client';
import '@models/staff/auth.api';
import { isUnanswered } from '@shared/error-text';
import { latest } from '@shared/latest';
import { afterPatience } from '@shared/patience';
import { SmsCountdown } from '@shared/sms-countdown';

/** The SMS code of a form: has it sent, keeps what the server needs beside it, and says when the next may be sent. */
export class SmsCode extends SmsCountdown {
  /** Goes back to the server as `msgTicket` with the typed code. Absent until a code was sent. */
  ticket?: string;
  private readonly newest = latest();
  private proof?: { of: string; given: unknown };

  /** Fails with the server's refusal; then an earlier ticket stays. */
  async sendTo(mobile: string): Promise<void> {
    await this.newest(
      () => API.module('checkcode').getMsgCheckCode({ mobile }),
      ({ ticket }) => {
        this.ticket = ticket;
        this.beginCountDown();
      },
    );
  }

  /**
   * Has the typed code checked, and gives what `check` makes of it: nothing for a wrong one. Servers take a code once, so
   * whoever comes back to the form and goes on again does it with what the first check gave. Without an answer the code
   * may have been taken, so the next one can be asked for at once.
   */
  async prove<T>(mobile: string, typed: string, check: (ticket?: string) => Promise<T>): Promise<T> {
    const of = JSON.stringify([mobile, typed, this.ticket]);
    if (this.proof?.of === of) return this.proof.given as T;
    const endWait = afterPatience(() => this.stop());
    const given = await check(this.ticket)
      .catch((error) => {
        if (isUnanswered(error)) this.stop();
        throw error;
      })
      .finally(endWait);
    if (given) this.proof = { of, given };
    return given;
  }
}
