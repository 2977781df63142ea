/*
 * Tries the navigation with a page that opens copies of itself on the stack, in modals and in
 * tabs. The `manner` in the parameters decides how a copy reacts to being entered or left. Each
 * hook writes a line into `record`, and because every opened copy gets the same array, the lines
 * of all of them form one history. The methods that open something also write down a refusal or
 * the result.
 */
import { Component, inject } from '@angular/core';
import {
  type Leaving,
  type ModalOptions,
  ModalRef,
  Navigation,
  Overlays,
  type PageHooks,
  PagePlace,
  PageStack,
  pageParams,
} from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { trialMenuPage, trialPage, trialTabsPage } from './pages';

/** The special behaviour of a trial page when it opens or closes. */
type Manner = 'refuses' | 'fails' | 'is slow' | 'asks' | 'stays' | 'opens another' | 'goes home' | 'replaces all';

export interface TrialParams {
  name?: string;
  /** All trial pages write their events into this list. */
  record?: string[];
  manner?: Manner;
}

/** A page for trying the navigation, with a list of the resulting events. */
@Component({
  imports: [IonContent, TitleBarComponent],
  templateUrl: './trial.page.html',
})
export class TrialPage implements PageHooks {
  private readonly params = pageParams(trialPage);
  protected readonly name = this.params.name ?? '甲';
  /**
   * Without a shared list, this page starts a new one and hands it to the pages it opens.
   */
  protected readonly record = this.params.record ?? [];
  protected readonly stack = inject(PageStack);
  protected readonly place = inject(PagePlace);
  /**
   * Null when the page is on a stack and not in a modal.
   */
  protected readonly modal = inject(ModalRef, { optional: true });
  private readonly navigation = inject(Navigation);
  private readonly overlays = inject(Overlays);
  protected checks = 0;

  protected readonly pages: { title: string; manner?: Manner }[] = [
    { title: '普通页' },
    { title: '拒绝进入的页', manner: 'refuses' },
    { title: '加载失败的页', manner: 'fails' },
    { title: '加载很慢的页', manner: 'is slow' },
    { title: '离开前询问的页', manner: 'asks' },
    { title: '不让离开的页', manner: 'stays' },
    { title: '离开时另开一页的页', manner: 'opens another' },
    { title: '询问时回到首页的页', manner: 'goes home' },
    { title: '离开时换掉全部的页', manner: 'replaces all' },
  ];
  protected readonly modals: { title: string; options?: ModalOptions; manner?: Manner }[] = [
    { title: '全屏弹窗' },
    { title: '下半屏弹窗', options: { cover: 'lower' } },
    { title: '透明弹窗', options: { cover: 'clear' } },
    { title: '拒绝进入的弹窗', manner: 'refuses' },
    { title: '离开前询问的弹窗', manner: 'asks' },
    { title: '离开时换掉全部的弹窗', manner: 'replaces all' },
  ];

  /** Only set if the `manner` needs it, because pages with this hook don't follow the finger during a swipe back. */
  readonly pageCanLeave?: () => Promise<boolean>;

  /**
   * Assigns the hook per instance. A method in the class would exist on every trial page, even
   * those whose manner doesn't need it.
   */
  constructor() {
    const { manner } = this.params;
    if (manner === 'asks') this.pageCanLeave = () => this.askUser();
    if (manner === 'stays') this.pageCanLeave = async () => false;
    if (manner === 'replaces all') this.pageCanLeave = () => this.replaceAll();
    // Once the return to the root has succeeded, the answer is false, so the leave that was being
    // asked about doesn't go ahead as well.
    if (manner === 'goes home') this.pageCanLeave = async () => !(await this.stack.popToRoot());
  }

  /** Called by the template, to count the runs of change detection. */
  get checked(): boolean {
    // Reading this getter changes the count, so it should be read once per template pass. It
    // returns true so that it can stand in a condition.
    this.checks++;
    return true;
  }

  /**
   * The event is written first, so it appears even if the page then waits 30 seconds, throws or
   * refuses. 'fails' rejects the promise, while 'refuses' resolves it to false.
   */
  async pageCanEnter(): Promise<boolean> {
    this.write('可以进入吗');
    const { manner } = this.params;
    if (manner === 'is slow') await new Promise((resolve) => setTimeout(resolve, 30_000));
    if (manner === 'fails') throw new Error('trial page that fails to load');
    return manner !== 'refuses';
  }

  pageWillEnter(): void {
    this.write('将显示');
  }

  pageDidEnter(): void {
    this.write('已显示');
  }

  pageWillLeave(how: Leaving): void {
    // Any value other than 'popped' counts as being covered by another page.
    this.write(how === 'popped' ? '将退出' : '将被覆盖');
    // Starts a push while this page is still being popped, to try two overlapping navigations. The
    // hook doesn't wait for it.
    if (how === 'popped' && this.params.manner === 'opens another') void this.open('离开时打开的页');
  }

  pageDidLeave(how: Leaving): void {
    this.write(how === 'popped' ? '已退出' : '已被覆盖');
  }

  protected async open(title: string, manner?: Manner): Promise<void> {
    // The same `record` goes along, so the new page's events join this list. If the push reports
    // false, a line says that nothing was opened.
    const opened = await this.stack.push(trialPage, { name: title, record: this.record, manner });
    if (!opened) this.write(`没有打开${title}`);
  }

  protected async openModal(title: string, options?: ModalOptions, manner?: Manner): Promise<void> {
    const modal = this.overlays.modal(trialPage, { name: title, record: this.record, manner }, options);
    // `opened` tells whether the modal was let in, and `closed` gives its result later. After a
    // refusal the method still goes on to wait for `closed`.
    if (!(await modal.opened)) this.write(`没有打开${title}`);
    const { data, role } = await modal.closed;
    this.write(`${title}的结果：${data ?? '无'}，${role ?? '无'}`);
  }

  protected async openPopover(event: Event): Promise<void> {
    const { data } = await this.overlays.popover(trialMenuPage, undefined, event).closed;
    this.write(`气泡的结果：${data ?? '无'}`);
  }

  protected openTabs(): void {
    void this.stack.push(trialTabsPage, { record: this.record });
  }

  protected showEverything(): void {
    // Neither call is awaited, so the alert and the toast are on screen together.
    this.overlays.alert({ title: '提醒', buttons: ['知道了'] });
    this.overlays.toast({ message: '提示', position: 'middle' });
  }

  protected showBelow(): void {
    // Not awaited, because `openModal` only finishes when the modal has closed, and the toast
    // should appear while it is open.
    void this.openModal('透明弹窗', { cover: 'clear' });
    this.overlays.toast({ message: '提示', position: 'middle' });
  }

  protected showMessages(): void {
    // Requests three toasts in a row without waiting. The third repeats the text of the first, and
    // the second is longer than the others.
    for (const message of [
      '第1个目的地：请选择酒店',
      '第2个目的地：请选择酒店，再选择离开那里的时间和交通方式',
      '第1个目的地：请选择酒店',
    ]) {
      this.overlays.toast({ message, position: 'middle' });
    }
  }

  /** Simulates the hardware back key, which a browser doesn't have. */
  protected pressBack(): void {
    // A falsy result means that there was nothing to go back to.
    if (!this.navigation.goBack()) this.write('没有可返回的');
  }

  protected removeBelow(): void {
    // Takes out the pages between the first one and this one. At index 3 the call is `remove(1,
    // 2)`, for the pages at 1 and 2.
    void this.stack.remove(1, this.place.index - 1);
  }

  private async askUser(): Promise<boolean> {
    const buttons = [
      { text: '留下', role: 'cancel' },
      { text: '离开', role: 'leave' },
    ];
    // Only the role 'leave' permits leaving. Closing the alert in another way counts as staying.
    return (await this.overlays.alert({ title: '确定要离开吗？', buttons }).closed).role === 'leave';
  }

  /**
   * Replaces all pages while the user leaves this page. The app does the same when the user leaves the booking
   * package's list of orders.
   */
  private async replaceAll(): Promise<boolean> {
    // Not awaited, so the hook permits leaving at once while the replacement is under way. It acts
    // on the root stack, not on the stack injected into this page.
    void this.navigation.rootStack.setRoot(trialPage, { name: '新的首页', record: this.record });
    return true;
  }

  private write(what: string): void {
    // Changes the shared array in place; a new array would no longer reach the other pages.
    this.record.push(`${this.name}：${what}`);
  }
}
