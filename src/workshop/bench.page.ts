/*
 * Runs its measurements one after another when the page is first entered: a server request,
 * reading and changing the names of 10,000 staff objects, and opening an empty page. The results
 * appear together as JSON at the end, so `result` stays empty until then.
 */
import { Component, inject } from '@angular/core';
import { API } from '@api/rpc/client';
import { PagePlace, PageStack, page, type PageHooks } from '@app/navigation';
import { Staff } from '@models/staff/staff';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type Measured, median, timeOf } from './measure';

const emptyPage = page('EmptyPage', async () => EmptyPage);

@Component({ imports: [IonContent, TitleBarComponent], template: '<ion-header heading="空白页" /><ion-content />' })
class EmptyPage {}

/** Measures the app's speed in the browser, for `npm run bench`. */
@Component({
  imports: [TitleBarComponent],
  template: `
    <ion-header heading="测速" />
    <pre aria-label="结果">{{ result }}</pre>
  `,
})
export class BenchPage implements PageHooks {
  protected result = '';
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private started = false;

  async pageDidEnter(): Promise<void> {
    // Each return from the empty page enters this page again. Without the flag, set before the
    // first `await`, that would start another run.
    if (this.started) return;
    this.started = true;

    const staff = API.module('staff');
    const roundTrip = await timeOf(20, () => staff.getStaffsByAccountId(), 25);

    const people = Array.from({ length: 10_000 }, (_, index) => Staff.create({ name: `员工${index}` }));
    let length = 0;
    const read = await timeOf(20, () => people.forEach((each) => (length += each.name.length)), 20);
    // `length` continues from the sum of the reads, so each write sets a name with a new number.
    const change = await timeOf(20, () => people.forEach((each) => (each.name = `员工${length++}`)), 5);

    const openings: number[] = [];
    for (let round = 0; round < 6; round++) {
      const start = performance.now();
      await this.stack.push(emptyPage);
      openings.push(performance.now() - start);
      // Removes the empty page outside the measured time, so each round starts from the same
      // stack.
      await this.stack.popTo(this.place.index);
    }
    // Leaves out the first opening, which may include one-time work, and takes the median of the
    // other five.
    const openPage = median(openings.slice(1));

    this.result = JSON.stringify({ openPage, roundTrip, read, change } satisfies Measured);
  }
}
