import { type Page } from '@playwright/test';

/** Loses the file of the page that has these words: it can't be had, or there never is an answer. */
export async function loseFile(page: Page, words: string, how: 'fails' | 'hangs'): Promise<void> {
  // Builds write it in either way.
  const escaped = [...words].map((letter) => `\\u${letter.charCodeAt(0).toString(16).toUpperCase()}`).join('');
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    const body = await response.text();
    if (!body.includes(words) && !body.includes(escaped)) await route.fulfill({ response, body });
    else if (how === 'fails') await route.abort();
  });
}
