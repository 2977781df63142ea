import { HttpHeaders } from '@angular/common/http';
import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class HttpConfigService {
  /** The path of the operations on trades. */
  readonly projectName = '/chengfan-pay/trade';
  /** The client has no headers of its own. */
  readonly httpHeader = new HttpHeaders();
}
