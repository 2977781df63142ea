import { API } from '@api/rpc/client';
import '@models/staff/auth.api';
import { isUnanswered } from '@shared/error-text';
import { latest } from '@shared/latest';
import { onTimeout } from '@shared/timeouts';
import { SmsCountdown } from '@shared/sms-countdown';

/**
 * The SMS code of a form. Requests the code, stores its ticket, and counts down until the user can request another one.
 */
export class SmsCode extends SmsCountdown {
  /** The server's ticket for the code. The form sends it back as `msgTicket`. Undefined until a code was sent. */
  ticket?: string;
  private readonly newest = latest();
  private proof?: { of: string; given: unknown };

  /** Requests a code. If the server refuses, the promise rejects, and the previous ticket stays. */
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
   * Checks the typed code with `check`, and resolves with its result, which is falsy for a wrong code. The server
   * accepts each code only once. So if the user returns to the form and submits the same code again, the result of the
   * first check is used. If no answer comes, the code may be used up, so the countdown ends and the user can request
   * another one.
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
