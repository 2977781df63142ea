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
  /** The path after `/api/v1/order/tmc`. */
  url: UrlPath;
  /** The query of a GET request, or the body of any other request. */
  data?: Record<string, unknown>;
  method?: string;
  callback?: (answer: Answer) => void;
}

/** Sends orders and searches through the main server. Replies are returned unchanged. */
@Injectable({ providedIn: 'root' })
export class ReserveApiService {
  private readonly host = inject(HostApi);
  private agentType?: string;

  /** Sets a header for all later calls of `reserveSend`. */
  setAgentType(agentType: string | undefined): void {
    this.agentType = agentType;
  }

  getHotelArea<Answer>(path: UrlPath, body: unknown): Promise<Answer> {
    return this.host.raw.post(urlPath`/api/v1/order${path}`, body);
  }

  httpSend<Answer>(path: UrlPath, body: unknown): Promise<Answer> {
    return this.host.raw.post(urlPath`/api/v1/pay/realMoney/trade${path}`, body);
  }

  /**
   * If `supplier` is "noSupplier", the request names no supplier. The request bypasses the app's interceptors, because
   * it sets its own headers.
   */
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

function textsOf(values: Record<string, unknown>): Record<string, string> {
  return Object.fromEntries(
    Object.entries(values).flatMap(([name, value]) => (value == null ? [] : [[name, `${value}`]])),
  );
}
