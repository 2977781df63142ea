import { API } from '@api/rpc/client';
import '@models/staff/auth.api';
import { latest } from '@shared/latest';
import { SmsCountdown } from '@shared/sms-countdown';

/** The SMS code of a form: has it sent, keeps what the server needs beside it, and says when the next may be sent. */
export class SmsCode extends SmsCountdown {
  /** Goes back to the server as `msgTicket` with the typed code. Absent until a code was sent. */
  ticket?: string;
  private readonly newest = latest();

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
}
