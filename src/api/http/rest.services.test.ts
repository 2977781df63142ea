/*
 * Checks which method, address and body the REST services send, for three contents of the stored
 * configuration. Angular's testing backend catches the requests, so nothing reaches a network.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ApiInitService } from '../api-init.service';
import { CheckLinkService, HideService, OrderService } from './rest.services';

describe('the REST services', () => {
  it.each([
    ['{"api":"https://a.test/API"}', 'https://a.test'],
    ['{}', '.'],
    ['null', '.'],
  ])('join paths to the address stored as %s', (stored, base) => {
    // This comes before the services are created, since each row expects its own stored address to
    // count.
    localStorage.setItem('config.json', stored);
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    const orders = TestBed.inject(OrderService);
    TestBed.inject(ApiInitService).APIHostNew = 'https://api.test';
    orders.getOrderList('/list', { page: 1 }).subscribe();
    orders.getOrder('/order/1').subscribe();
    TestBed.inject(HideService).checkDisplay('/shown').subscribe();
    TestBed.inject(CheckLinkService).checkLink('/link', { linkId: 'l' }).subscribe();
    const requests = TestBed.inject(HttpTestingController).match(() => true);
    expect(requests.map(({ request }) => [request.method, request.url, request.body])).toEqual([
      ['POST', `${base}/list`, { page: 1 }],
      ['GET', 'https://api.test/order/1', null],
      ['GET', `${base}/shown`, null],
      ['POST', `${base}/link`, { linkId: 'l' }],
    ]);
  });
});
