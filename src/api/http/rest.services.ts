import { HttpClient } from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { settings } from '@settings';
import { asRecord } from '@shared/as-record';
import { type Observable } from 'rxjs';
import { ApiInitService, apiBase } from '../api-init.service';
import { type EnvironmentConfig } from '../config';

/** Joins the paths of its callers to the configured API address, as it was stored when the service was made. */
abstract class RestService {
  protected readonly http = inject(HttpClient);
  private readonly base = apiBase(
    asRecord<EnvironmentConfig>(localStorage.getItem('config.json'))?.api ?? settings.defaultApi,
  );

  protected post<T>(path: string, body: unknown): Observable<T> {
    return this.http.post<T>(this.base + path, body);
  }

  protected get<T>(path: string): Observable<T> {
    return this.http.get<T>(this.base + path);
  }
}

@Injectable({ providedIn: 'root' })
export class OrderService extends RestService {
  private readonly servers = inject(ApiInitService);

  getOrderList<T>(path: string, body: unknown): Observable<T> {
    return this.post(path, body);
  }

  getTripPlanOrder<T>(path: string, body: unknown): Observable<T> {
    return this.post(path, body);
  }

  getChangeRemind<T>(path: string, body: unknown): Observable<T> {
    return this.post(path, body);
  }

  /** Orders that the newer services hold. */
  getOrder<T>(path: string): Observable<T> {
    return this.http.get<T>(this.servers.APIHostNew + path);
  }
}

/** What the user has hidden on the home page. */
@Injectable({ providedIn: 'root' })
export class HideService extends RestService {
  hideItem<T>(path: string, body: unknown): Observable<T> {
    return this.post(path, body);
  }

  checkDisplay<T>(path: string): Observable<T> {
    return this.get(path);
  }
}

/** Whether an invitation link still holds. */
@Injectable({ providedIn: 'root' })
export class CheckLinkService extends RestService {
  checkLink<T>(path: string, body: unknown): Observable<T> {
    return this.post(path, body);
  }
}
