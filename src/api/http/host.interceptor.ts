import {
  type HttpEvent,
  type HttpHandler,
  HttpErrorResponse,
  type HttpInterceptor,
  type HttpRequest,
  HttpResponse,
} from '@angular/common/http';
import { Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { deepConvertObj } from '@shared/key-case';
import { currentStaffId, deviceId, lastLoginUser } from '@shared/login-keys';
import { companyLost, saysCompanyLost } from '@shared/login-topics';
import { AliyunLogger } from '@shared/remote-log';
import { storedText } from '@shared/stored-key';
import { newLoginCheck } from '@shared/work';
import { type Observable, map, tap } from 'rxjs';
import { textOf } from '../error-logger';
import { ERR } from '../errors';
import { API, isLoginAccepted } from '../rpc/client';
import { getAuthData, getAuthDataStr } from '../signature';
import { type RequestTarget, targetOf } from './request-target';

const snakeCased: RequestTarget[] = ['booking', 'car', 'pay', 'newer', 'token'];

const droppedOnRefusal = [storedText('companyId', 'device'), storedText('token', 'device')];

/**
 * Adds the login to requests to the app's own servers, and logs failed requests. For services that use snake_case,
 * converts the keys of the bodies.
 */
@Injectable({ providedIn: 'root' })
export class NoopInterceptorService implements HttpInterceptor {
  private readonly log = inject(AliyunLogger);
  private readonly bus = inject(EventBus);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const target = targetOf(request);
    if (target === 'foreign') return next.handle(request).pipe(tap({ error: (error) => this.record(error) }));
    const checkLogin = newLoginCheck();
    const hear = (answer: unknown) => {
      // If a service refuses the login, make any call to the main server. If this server refuses the login, too, the
      // app opens the login page.
      if ((answer as { code?: unknown } | null)?.code === ERR.NEED_LOGIN.code && isLoginAccepted())
        API.module('company').getSelfCompanies().catch(console.error);
      if (!saysCompanyLost(answer)) return;
      // If the user has changed company since the request, `checkLogin` throws, because the answer is about the old
      // company.
      checkLogin();
      this.bus.publish(companyLost);
    };
    return next.handle(this.prepare(request, target)).pipe(
      tap({
        next: (event) => event instanceof HttpResponse && hear(event.body),
        error: hear,
      }),
      map((event) => (event instanceof HttpResponse ? this.receive(event, target) : event)),
      tap({ error: (error) => this.record(error) }),
    );
  }

  private prepare(request: HttpRequest<unknown>, target: RequestTarget): HttpRequest<unknown> {
    const login = {
      authstr: getAuthDataStr(),
      staffid: currentStaffId.get(),
      accountid: getAuthData()?.accountId,
    };
    const known = Object.entries(login).filter(([, value]) => value);
    return request.clone({
      setHeaders: Object.fromEntries(known.map(([name, value]) => [name, String(value)])),
      // Without a body, the conversion creates an empty object, as these services expect.
      ...(snakeCased.includes(target) && { body: deepConvertObj.deepConvertObjectKeysToSnakeCase(request.body) }),
    });
  }

  private receive(response: HttpResponse<unknown>, target: RequestTarget): HttpResponse<unknown> {
    const { body } = response;
    if (!body) return response;
    if ((body as { code?: unknown }).code !== 0) for (const key of droppedOnRefusal) key.remove();
    if (!snakeCased.includes(target)) return response;
    return response.clone({ body: deepConvertObj.deepConvertObjectKeysToCamelCase(body) });
  }

  private record(error: unknown): void {
    const body = error instanceof HttpErrorResponse ? error.error : undefined;
    try {
      this.log.error({
        c: textOf(error),
        l: 'error',
        t: new Date(),
        user: lastLoginUser.get(),
        uid: deviceId.get(),
        type: 'client httpRequest',
        ...(body && { errorDetailMessage: body.detail_message, errorCode: body.code, errorMessage: body.message }),
      });
    } catch (failure) {
      console.error(failure);
    }
  }
}
