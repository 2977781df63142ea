import { type Page, type Response } from '@playwright/test';

/** Some builds write Chinese characters as escape sequences. */
function holds(file: string, words: string): boolean {
  const escaped = [...words].map((letter) => `\\u${letter.charCodeAt(0).toString(16).toUpperCase()}`).join('');
  return file.includes(words) || file.includes(escaped);
}

/** Resolves when the browser has loaded the script that contains this text. Call it before the page opens. */
export async function fileOf(page: Page, words: string): Promise<void> {
  const holdsThem = async (file: Response) => file.url().endsWith('.js') && holds(await file.text(), words);
  await page.waitForResponse(holdsThem, { timeout: 60_000 });
}

/** Makes the script that contains this text fail to load, or never arrive. */
export async function loseFile(page: Page, words: string, how: 'fails' | 'hangs'): Promise<void> {
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const body = await response.text();
    if (!holds(body, words)) await route.fulfill({ response, body });
    else if (how === 'fails') await route.abort();
  });
}
