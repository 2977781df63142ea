import { HttpContextToken, type HttpRequest } from '@angular/common/http';
import { inject } from '@angular/core';
import { settings } from '@settings';
import { developersPayAddress } from '@shared/pay-address';
import { ApiInitService } from '../api-init.service';
import { carApiAddress } from '../car-address';
import { C } from '../config';
import { API } from '../rpc/client';

/** `foreign` means every server that doesn't belong to the app. */
export type RequestTarget = 'host' | 'booking' | 'car' | 'pay' | 'newer' | 'token' | 'foreign';

/** The first pattern that matches the address counts, so specific patterns come first. */
const marks: [RegExp, RequestTarget][] = [
  [/cloud-auth/, 'token'],
  [/chengfan-tmc\/car(?![\w-])/, 'car'],
  [/chengfan-(tmc|meringue)/, 'booking'],
  [/chengfan-pay/, 'pay'],
  [/^https:\/\/api\./, 'newer'],
];

const TARGET = new HttpContextToken<RequestTarget | undefined>(() => undefined);

/** Call this in an injection context. */
export function targetOf(request: HttpRequest<unknown>): RequestTarget {
  let target = request.context.get(TARGET);
  if (!target) request.context.set(TARGET, (target = findTarget(request.url)));
  return target;
}

function findTarget(address: string): RequestTarget {
  const origin = originOf(address);
  const own = [
    '.',
    C.update,
    C.api,
    API.address,
    inject(ApiInitService).APIHostNew,
    settings.defaultApi,
    settings.placeServer,
    carApiAddress(),
    developersPayAddress(),
  ];
  if (!own.some((each) => each && originOf(each) === origin)) return 'foreign';
  const [withoutQuery] = new URL(address, document.baseURI).href.split(/[?#]/);
  return marks.find(([mark]) => mark.test(withoutQuery))?.[1] ?? 'host';
}

/** Undefined if the address is invalid: testers type some addresses by hand. */
function originOf(address: string): string | undefined {
  try {
    return new URL(address, document.baseURI).origin;
  } catch {
    return undefined;
  }
}
