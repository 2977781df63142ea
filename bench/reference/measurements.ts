import { defineCustomElement } from '@ionic/core/components/ion-nav.js';
import { pageTime } from '../../src/shared/motion';
import { type Measured, median, timeOf } from '../../src/workshop/measure';

/**
 * Measures the same as `BenchPage`, but without the app: Ionic's own navigation, a server that sends each message back,
 * and plain objects in place of the app's records.
 */
export async function measure(): Promise<Measured> {
  const socket = new WebSocket(new URL('echo/websocket', location.href).href.replace('http', 'ws'));
  await new Promise((resolve) => (socket.onopen = resolve));
  const roundTrip = await timeOf(
    20,
    () => {
      const answered = new Promise((resolve) => (socket.onmessage = resolve));
      socket.send(JSON.stringify({ method: 'getStaffsByAccountId', arguments: [], callbacks: {}, links: [] }));
      return answered;
    },
    25,
  );

  const people = Array.from({ length: 10_000 }, (_, index) => ({ name: `员工${index}` }));
  let length = 0;
  const read = await timeOf(20, () => people.forEach((each) => (length += each.name.length)), 20);
  const change = await timeOf(20, () => people.forEach((each) => (each.name = `员工${length++}`)), 5);

  defineCustomElement();
  const nav = document.createElement('ion-nav');
  document.querySelector('ion-app')!.append(nav);
  const innerHTML = '<ion-header>空白页</ion-header><ion-content></ion-content>';
  const page = () => Object.assign(document.createElement('div'), { innerHTML });
  await nav.setRoot(page());
  const openings: number[] = [];
  for (let round = 0; round < 6; round++) {
    const start = performance.now();
    await nav.push(page(), undefined, { duration: pageTime });
    openings.push(performance.now() - start);
    await nav.pop();
  }
  const openPage = median(openings.slice(1));
  return { openPage, roundTrip, read, change };
}
