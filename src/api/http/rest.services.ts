import { Injectable, inject } from '@angular/core';
import { type UrlPath } from '@shared/url-path';
import { ApiInitService } from '../api-init.service';
import { HostApi, type Reply } from './host-api';

@Injectable({ providedIn: 'root' })
export class OrderService {
  private readonly host = inject(HostApi).raw;
  private readonly servers = inject(ApiInitService);

  // Nothing in the app uses this yet.
  getOrderList<R = Reply>(path: UrlPath, body: unknown): Promise<R> {
    return this.host.query(path, body);
  }

  // Nothing in the app uses this yet.
  getTripPlanOrder<R = Reply>(path: UrlPath, body: unknown): Promise<R> {
    return this.host.query(path, body);
  }

  // Nothing in the app uses this yet.
  getChangeRemind<R = Reply>(path: UrlPath, body: unknown): Promise<R> {
    return this.host.query(path, body);
  }

  getOrder<R = Reply>(path: UrlPath): Promise<R> {
    return this.host.get(path, { api: this.servers.APIHostNew });
  }
}

/** Stores which items of the home page the user has hidden. */
@Injectable({ providedIn: 'root' })
export class HideService {
  private readonly host = inject(HostApi).raw;

  hideItem<R = Reply>(path: UrlPath, body: unknown): Promise<R> {
    return this.host.post(path, body);
  }

  checkDisplay<R = Reply>(path: UrlPath): Promise<R> {
    return this.host.get(path);
  }
}

/** Checks whether an invitation link is still valid. */
@Injectable({ providedIn: 'root' })
export class CheckLinkService {
  private readonly host = inject(HostApi).raw;

  checkLink<R = Reply>(path: UrlPath, body: unknown): Promise<R> {
    return this.host.query(path, body);
  }
}
