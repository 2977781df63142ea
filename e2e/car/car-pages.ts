/*
 * Gives the car tests a `car` object that combines steps on the pages with a look at the requests
 * sent to the car service. Its methods build on one another: opening the form goes through the tab
 * 我的, and calling a car goes through choosing a destination. The `test` exported here prepares
 * location, login and a stopped server clock before a test starts, but opens no page, so each test
 * can still change the setup first.
 */
import { type Page } from '@playwright/test';
import { type Control, expect, test as base } from '../app';
import { type CarOrder } from '../../src/car/core/car-order';
import { answer, back, button, heading, leaveBy, openTab, shownText } from '../screen';

export const carService = '/chengfan-tmc/car';

export class CarPages {
  constructor(
    private readonly page: Page,
    private readonly control: Control,
  ) {}

  button = (name: string | RegExp) => button(this.page, name);
  title = (name: string) => heading(this.page, name);
  text = (text: string | RegExp) => shownText(this.page, text);
  alert = () => this.page.getByRole('alertdialog');
  answer = (name: string) => answer(this.page, name);
  back = () => back(this.page);
  /**
   * Returns the bodies of the requests, not of the replies, so a request that was answered with an
   * error is included.
   */
  sent = async (path: string) => (await this.control.calls(`POST ${carService}${path}`)).map(({ body }) => body);

  async open(entry: '用车' | '用车订单'): Promise<void> {
    await this.page.goto('./');
    await this.enter(entry);
  }

  /** Opens an entry of 我的, from any tab. */
  async enter(entry: string): Promise<void> {
    await openTab(this.page, '我的');
    await expect(this.title('我的')).toBeVisible();
    await leaveBy(this.button(entry));
  }

  async openLocated(): Promise<void> {
    await this.open('用车');
    await this.expectLocated();
  }

  async expectLocated(): Promise<void> {
    await expect(this.button(/^起点 /)).toBeVisible();
    // Fits the position set by the fixture. A test that sets a position elsewhere should use
    // `open` instead.
    await expect(this.button('北京')).toBeVisible();
  }

  async choose(row: string | RegExp, keyword: string): Promise<void> {
    await this.button(row).click();
    await this.page.getByRole('searchbox').fill(keyword);
    // The search is limited to `search-model`, since the form behind it can have a button of the
    // same name. Several results may fit, so the first is taken.
    await leaveBy(this.page.locator('search-model').getByRole('button', { name: keyword }).first());
  }

  /**
   * Ends right after the tap, without waiting for a result, so tests whose payment fails can go on
   * with the alert. `call` adds the wait for success.
   */
  async order(provider = '滴滴'): Promise<void> {
    await this.choose('请输入终点', '北京南站');
    await this.page.getByRole('checkbox', { name: provider }).click();
    // The number in the name means that exactly one offer may be selected at this point.
    await this.button('立即叫车 (1)').click();
  }

  /** Orders a car, and waits until the search for a driver begins. */
  async call(provider?: string): Promise<void> {
    await this.order(provider);
    await expect(this.title('等待接单')).toBeVisible();
  }

  async payFare(): Promise<void> {
    await leaveBy(this.button('确认费用'));
    await leaveBy(this.button('评价本次服务'));
  }

  async appraise(): Promise<void> {
    await leaveBy(this.button('发布'));
    await this.goHome();
  }

  async goHome(): Promise<void> {
    await this.button('返回首页').click();
    await expect(this.page.getByRole('tab', { name: '首页' })).toHaveAttribute('aria-selected', 'true');
  }

  /** Changes the newest ride on the server. */
  async setRide(changes: object): Promise<CarOrder> {
    const reply = await this.page.request.post('_control/ride', { data: changes });
    expect(reply.ok()).toBe(true);
    // The reply carries the ride, so a call with an empty object is a way to read it.
    return (await reply.json()).data;
  }

  /** Leaves the ride's page, and returns through the hint about a running ride. */
  async resume(): Promise<void> {
    await this.back();
    await this.button('进入').click();
  }
}

/**
 * Milliseconds since 1970 by the clock of the test process: `minutesAgo(4)` is 240,000 below the
 * present value.
 */
export const minutesAgo = (minutes: number) => Date.now() - minutes * 60_000;

/** The user is in 北京. Rides only progress when a test moves the server's clock. */
export const test = base.extend<{ car: CarPages }>({
  car: async ({ page, context, control, server, signIn }, use) => {
    // Permission and position are set before any page opens, so the form finds them at its first
    // load.
    await context.grantPermissions(['geolocation']);
    await context.setGeolocation({ latitude: 39.94, longitude: 116.42 });
    server.clock.stop();
    await signIn('13800000002');
    await use(new CarPages(page, control));
  },
});
