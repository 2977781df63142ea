import { type HttpEvent, type HttpHandler, type HttpRequest, HttpResponse } from '@angular/common/http';
import { type Observable, map } from 'rxjs';
import { deepConvertObj } from './key-case';

/** For interceptors: hands a request on with the keys of its body in snake_case, and gives its reply in camelCase. */
export function sendSnakeCased(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
  const { body } = request;
  const sent = body ? request.clone({ body: deepConvertObj.deepConvertObjectKeysToSnakeCase(body) }) : request;
  return next
    .handle(sent)
    .pipe(
      map((event) =>
        event instanceof HttpResponse && event.body
          ? event.clone({ body: deepConvertObj.deepConvertObjectKeysToCamelCase(event.body) })
          : event,
      ),
    );
}
