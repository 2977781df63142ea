/*
 * Runs two pages on one fake clock: `early` has a link from the start, `late` gets one after the
 * wait is over.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { QrCodeDirective } from './qr-code.directive';

@Component({
  imports: [QrCodeDirective],
  template: '<div qrCode [inviteUrl]="url" (selectedUrl)="drawn.push($event)"></div>',
})
class Page {
  url: string | undefined = 'https://example.com/a';
  drawn: string[] = [];
}

it('a QR code is drawn once, after a short wait or as soon as there is a link', () => {
  vi.useFakeTimers();
  const pages = [TestBed.createComponent(Page), TestBed.createComponent(Page)];
  const [early, late] = pages.map((fixture) => fixture.componentInstance);
  const pass = (time: number) => {
    pages.forEach((fixture) => fixture.detectChanges());
    vi.advanceTimersByTime(time);
  };
  // Must come before the first `pass`, whose change detection starts the directive's 100 ms timer.
  late.url = undefined;
  pass(50);
  early.url = 'https://example.com/b';
  // Reaches 100 ms, so `early` draws the link ending in b, and the one ending in c comes too late.
  pass(50);
  early.url = 'https://example.com/c';
  pass(1000);
  late.url = 'https://example.com/d';
  // No time passes: the change itself makes `late` draw.
  pass(0);
  expect([early.drawn, late.drawn]).toEqual([['https://example.com/b'], ['https://example.com/d']]);
  expect(pages.map(({ nativeElement }) => nativeElement.querySelectorAll('img').length)).toEqual([1, 1]);
  vi.useRealTimers();
});
