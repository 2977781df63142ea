/*
 * Tests how the tab page handles its start parameters and the topics that hide and show the tab
 * bar. `open()` creates the page with a fake tab component and a fake page stack, and returns what
 * the tests inspect.
 */
import { CUSTOM_ELEMENTS_SCHEMA, Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { PAGE_PARAMS, PageStack } from '@app/navigation';
import { cardCouponsPage } from '@pages/coins/pages';
import { EventBus, topic } from '@shared/event-bus';
import { TabIndexPage, type TabIndexParams } from './tab-index.page';

/** A fake of `PageTabs`, with a page in each tab. */
@Component({
  selector: 'page-tabs',
  template: `
    @for (tab of tabs(); track tab) {
      <div [class.ion-page-hidden]="$index !== selected()"><ion-content></ion-content></div>
    }
  `,
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
class Tabs {
  /**
   * The input names must match those that the page's template binds.
   */
  readonly tabs = input<readonly unknown[]>([]);
  readonly selected = input(0);
  readonly barHidden = input(false);
}

async function open(params?: TabIndexParams) {
  const push = vi.fn();
  // Must run before `createComponent()`, since the page reads its parameters and services while it
  // is created.
  TestBed.configureTestingModule({
    providers: [
      { provide: PAGE_PARAMS, useValue: params },
      { provide: PageStack, useValue: { push } },
    ],
  }).overrideComponent(TabIndexPage, { set: { imports: [Tabs] } });
  const page = TestBed.createComponent(TabIndexPage);
  page.autoDetectChanges();
  const tabs = page.debugElement.children[0].componentInstance as Tabs;
  // A function, so each call reads the current styles.
  const margins = () =>
    [...page.nativeElement.querySelectorAll('ion-content')].map(({ style }: HTMLElement) => style.marginBottom);
  return { page, push, tabs, margins };
}

// Parameters may be numbers or strings. An empty or missing tab index gives 0, and only the value
// 1 for `toCard` opens the cards, so 2 opens nothing.
it.each<[TabIndexParams | undefined, number, boolean]>([
  [undefined, 0, false],
  [{ tabIndex: '', toCard: 2 }, 0, false],
  [{ tabIndex: 2, toCard: 1 }, 2, true],
  [{ tabIndex: '1', toCard: '1' }, 1, true],
])('opened with %j, it starts with tab %i (cards open above it: %s)', async (params, tab, showsCards) => {
  const { push, tabs } = await open(params);
  expect(tabs.selected()).toBe(tab);
  expect(push.mock.calls).toEqual(showsCards ? [[cardCouponsPage]] : []);
});

it('the selected tab uses the space of the hidden tab bar, and gives it back when the bar returns', async () => {
  const { page, tabs, margins } = await open({ tabIndex: 1 });
  const say = (name: string) => {
    TestBed.inject(EventBus).publish(topic(name));
    // Passes the changed `barHidden` on to the fake's input.
    page.detectChanges();
  };
  const [home, trips] = page.nativeElement.querySelectorAll('ion-content') as NodeListOf<HTMLElement>;
  // A margin of the page's own, which hiding the bar has to replace with 0 and remember.
  trips.style.marginBottom = '50px';

  say('hideTabs');
  expect([tabs.barHidden(), ...margins()]).toEqual([true, '', '0px', '']);
  // Moving this class imitates a change of tab while the bar is hidden, because the page finds the
  // visible content by it.
  trips.parentElement!.classList.add('ion-page-hidden');
  home.parentElement!.classList.remove('ion-page-hidden');
  say('showTabs');
  expect([tabs.barHidden(), ...margins()]).toEqual([false, '50px', '0px', '']);
});
