import { type Locator, type Page, expect } from '@playwright/test';

/** The highest number of key presses to reach a control. */
const farthest = 60;

/** Uses the app with the keyboard only. */
export class Keys {
  private readonly keyboard = this.page.keyboard;

  constructor(private readonly page: Page) {}

  async goTo(control: Locator, { back = false } = {}): Promise<void> {
    await this.walk(back ? 'Shift+Tab' : 'Tab', control, hasFocus);
  }

  async press(control: Locator, key = 'Enter'): Promise<void> {
    await this.goTo(control);
    await this.keyboard.press(key);
  }

  /** The Tab key leads to the radio button's group, and the arrow keys to the button. */
  async choose(radio: Locator): Promise<void> {
    await this.walk('Tab', radio, (one) => one.closest('[role=radiogroup]')!.contains(document.activeElement));
    await this.walk('ArrowDown', radio, hasFocus);
    await this.keyboard.press(' ');
  }

  async type(field: Locator, text: string): Promise<void> {
    await this.goTo(field);
    await this.keyboard.type(text);
  }

  /** Checks that the user can see the focus: the focused control must look different enough. */
  async expectSeen(control: Locator): Promise<void> {
    const picture = async () =>
      `data:image/png;base64,${(await control.screenshot({ animations: 'disabled', scale: 'css' })).toString('base64')}`;
    await this.goTo(control);
    const withKeys = await picture();
    await control.evaluate((element: HTMLElement) => element.blur());
    const without = await picture();
    await control.evaluate((element: HTMLElement) => element.focus());
    const { width, height } = (await control.boundingBox())!;
    expect(await this.page.evaluate(contrasting, [withKeys, without]), `${control} shows it`).toBeGreaterThan(
      width + height,
    );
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

  /** On a new page, the heading has the focus, and the window's title contains its name. */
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

/** The number of pixels in which two pictures have a contrast of at least 3 : 1. */
async function contrasting(pictures: string[]): Promise<number> {
  const [one, other] = await Promise.all(
    pictures.map(async (source) => {
      const picture = Object.assign(new Image(), { src: source });
      await picture.decode();
      const { width, height } = picture;
      const canvas = new OffscreenCanvas(width, height).getContext('2d')!;
      canvas.drawImage(picture, 0, 0);
      const { data } = canvas.getImageData(0, 0, width, height);
      const light = (at: number) => (data[at]! / 255) ** 2.2;
      return Array.from({ length: width * height }, (_, pixel) => {
        const at = pixel * 4;
        return 0.2126 * light(at) + 0.7152 * light(at + 1) + 0.0722 * light(at + 2) + 0.05;
      });
    }),
  );
  return one!.filter((light, pixel) => Math.max(light / other![pixel]!, other![pixel]! / light) >= 3).length;
}

/** For the error message when a control can't be reached. */
function focused(): string {
  let at = document.activeElement;
  while (at?.shadowRoot?.activeElement) at = at.shadowRoot.activeElement;
  const page = document.activeElement?.closest('[data-page]')?.getAttribute('data-page');
  const name = at?.getAttribute('aria-label') ?? (at as HTMLElement | null)?.innerText?.trim().replace(/\s+/g, ' ');
  return `${page}: ${at?.localName} ${name?.slice(0, 60)}`;
}
