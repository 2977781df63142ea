import { HttpHeaders } from '@angular/common/http';
import { Injectable } from '@angular/core';

@Injectable({ providedIn: 'root' })
export class HttpConfigService {
  /** Where the car service stands below the servers' address. */
  readonly projectName = '/chengfan-tmc/car';
  /** None of the package's own: the app's interceptors add login and token. */
  readonly httpHeader = new HttpHeaders();
}
