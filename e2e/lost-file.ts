import { type Page, type Response } from '@playwright/test';

/** Whether a file has these words, which builds write as they are or escaped. */
function holds(file: string, words: string): boolean {
  const escaped = [...words].map((letter) => `\\u${letter.charCodeAt(0).toString(16).toUpperCase()}`).join('');
  return file.includes(words) || file.includes(escaped);
}

/** Resolves once the browser has the file of the page that has these words. Call it before that is asked for. */
export async function fileOf(page: Page, words: string): Promise<void> {
  const holdsThem = async (file: Response) => file.url().endsWith('.js') && holds(await file.text(), words);
  await page.waitForResponse(holdsThem, { timeout: 60_000 });
}

/** Loses the file of the page that has these words: it can't be had, or there never is an answer. */
export async function loseFile(page: Page, words: string, how: 'fails' | 'hangs'): Promise<void> {
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const body = await response.text();
    if (!holds(body, words)) await route.fulfill({ response, body });
    else if (how === 'fails') await route.abort();
  });
}
