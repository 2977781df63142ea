import { API } from '@api/rpc/client';
import '@models/staff/auth.api';
import { isUnanswered } from '@shared/error-text';
import { latest } from '@shared/latest';
import { onTimeout } from '@shared/timeouts';
import { SmsCountdown } from '@shared/sms-countdown';

/** Requests the SMS code of a form, and counts down until the user can request another code. */
export class SmsCode extends SmsCountdown {
  /** The form sends this ticket back with the code, as `msgTicket`. Undefined until a code was sent. */
  ticket?: string;
  private readonly newest = latest();
  private proof?: { of: string; given: unknown };

  /** If the server refuses, the promise rejects, and the previous ticket stays. */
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
   * Resolves with the result of `check`, which is falsy for a wrong code. The server accepts each code only once, so a
   * second call with an accepted code returns the first result. If no reply arrives, the code may be used up, so the
   * countdown ends and the user can request another code.
   */
  async prove<T>(mobile: string, typed: string, check: (ticket?: string) => Promise<T>): Promise<T> {
    const of = JSON.stringify([mobile, typed, this.ticket]);
    if (this.proof?.of === of) return this.proof.given as T;
    const endWait = onTimeout(() => this.stop());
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
