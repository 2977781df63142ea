import { type Locator, type Page, expect } from '@playwright/test';

/** More stops than any control is away from where the user stands. */
const farthest = 60;

/** Uses the app as somebody does who has neither finger nor mouse. */
export class Keys {
  private readonly keyboard = this.page.keyboard;

  constructor(private readonly page: Page) {}

  /** Goes there by the Tab key. */
  async goTo(control: Locator, { back = false } = {}): Promise<void> {
    await this.walk(back ? 'Shift+Tab' : 'Tab', control, hasFocus);
  }

  /** Goes there and presses it. */
  async press(control: Locator, key = 'Enter'): Promise<void> {
    await this.goTo(control);
    await this.keyboard.press(key);
  }

  /** The Tab key leads to the group, and the arrows to each in it. */
  async choose(radio: Locator): Promise<void> {
    await this.walk('Tab', radio, (one) => one.closest('[role=radiogroup]')!.contains(document.activeElement));
    await this.walk('ArrowDown', radio, hasFocus);
    await this.keyboard.press(' ');
  }

  async type(field: Locator, text: string): Promise<void> {
    await this.goTo(field);
    await this.keyboard.type(text);
  }

  private async walk(key: string, control: Locator, isThere: (control: Element) => boolean): Promise<void> {
    await expect(control).toBeVisible();
    const passed: string[] = [];
    while (!(await control.evaluate(isThere))) {
      if (passed.length === farthest) throw new Error(`No way by keys to ${control}. Passed:\n${passed.join('\n')}`);
      await this.keyboard.press(key);
      passed.push(await this.page.evaluate(focused));
    }
    if (process.env['STOPS']) console.log(`${control}\n   ${passed.join('\n   ')}`);
  }

  /** The page that has come says its name: by its heading, which has the focus, and in the title of the window. */
  async expectOn(name: string | RegExp): Promise<void> {
    const heading = this.page.getByRole('heading', { name, exact: true }).first();
    await expect(heading).toBeFocused();
    const text = (await heading.innerText()).trim();
    await expect(this.page).toHaveTitle(`${text} - 澄帆商旅`);
  }
}

function hasFocus(element: Element): boolean {
  return (element.getRootNode() as Document | ShadowRoot).activeElement === element;
}

/** Says where the focus is, for who has to find out why it does not get somewhere. */
function focused(): string {
  let at = document.activeElement;
  while (at?.shadowRoot?.activeElement) at = at.shadowRoot.activeElement;
  const page = document.activeElement?.closest('[data-page]')?.getAttribute('data-page');
  const name = at?.getAttribute('aria-label') ?? (at as HTMLElement | null)?.innerText?.trim().replace(/\s+/g, ' ');
  return `${page}: ${at?.localName} ${name?.slice(0, 60)}`;
}
