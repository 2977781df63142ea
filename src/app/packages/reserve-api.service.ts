// Nothing in the app uses this yet.
import { HttpErrorResponse } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { API } from '@api/rpc/client';
import { getAuthDataStr } from '@api/signature';
import { Staff } from '@models/staff/staff';
import { type UrlPath, urlPath } from '@shared/url-path';
import { newLoginCheck } from '@shared/work';

interface ReserveRequest<Answer> {
  /** Below the suppliers' interface. */
  url: UrlPath;
  /** The query of a "get", the body of all others. */
  data?: Record<string, unknown>;
  method?: string;
  callback?: (answer: Answer) => void;
}

/** Sends order requests through the main server. All answers are given as they come. */
@Injectable({ providedIn: 'root' })
export class ReserveApiService {
  private readonly host = inject(HostApi);
  private agentType?: string;

  /** For the header of all later `reserveSend`s. */
  setAgentType(agentType: string | undefined): void {
    this.agentType = agentType;
  }

  getHotelArea<Answer>(path: UrlPath, body: unknown): Promise<Answer> {
    return this.host.raw.post(urlPath`/api/v1/order${path}`, body);
  }

  httpSend<Answer>(path: UrlPath, body: unknown): Promise<Answer> {
    return this.host.raw.post(urlPath`/api/v1/pay/realMoney/trade${path}`, body);
  }

  /** Asks a supplier, or with "noSupplier" none in particular. It passes no interceptor: the headers are its own. */
  async reserveSend<Answer>(request: ReserveRequest<Answer>, supplier?: string): Promise<Answer> {
    const { url, method = 'get', callback } = request;
    const checkLogin = newLoginCheck();
    const staffid = (await Staff.getCurrent())?.id;
    checkLogin();
    const authstr = getAuthDataStr();
    const data = { ...request.data, authstr };
    const headers = textsOf({
      'Content-Type': 'application/json',
      auth: encodeURIComponent(JSON.stringify({ username: '', password: '' })),
      supplier: supplier === 'noSupplier' ? undefined : supplier || 'meiya',
      staffid,
      authstr,
      agentType: this.agentType,
    });

    const address = `${API.address}/api/v1/order/tmc${url}`;
    const response = await (
      method.toLowerCase() === 'get'
        ? fetch(`${address}?${new URLSearchParams(textsOf(data))}`, { headers })
        : fetch(address, { method: method.toUpperCase(), headers, body: JSON.stringify(data) })
    ).catch((error) => {
      throw new HttpErrorResponse({ error: String(error) });
    });
    if (!response.ok) throw new HttpErrorResponse({ status: response.status, statusText: response.statusText });

    const answer = (await response.json()) as Answer;
    checkLogin();
    callback?.(answer);
    return answer;
  }
}

/** Without what has no value. */
function textsOf(values: Record<string, unknown>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(values).flatMap(([name, value]) => (value == null ? [] : [[name, `${value}`]])),
  );
}
