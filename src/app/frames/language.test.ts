/*
 * Checks which dictionary `chooseLanguage()` takes for the browser's language. The test fakes this
 * language, lets the service request its dictionaries, and answers the requests by hand before it
 * reads any text.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { chooseLanguage } from './language';

// 'en-GB' is shortened to 'en'. The English dictionary lacks `SURE`, so this text comes from the
// fallback `zh-CN`. 'fr' is not supported, so both texts are Chinese.
it.each([
  ['en-GB', 'sign in', '确定'],
  ['fr-FR', '登录', '确定'],
])(
  'with the language %s, the button says %s, and a text without a translation stays Chinese',
  (speaks, login, sure) => {
    // Fake both properties, so that the result doesn't depend on which one the library reads.
    vi.spyOn(navigator, 'languages', 'get').mockReturnValue([speaks]);
    vi.spyOn(navigator, 'language', 'get').mockReturnValue(speaks);
    TestBed.configureTestingModule({ providers: [provideHttpClient(), provideHttpClientTesting()] });
    const translate = chooseLanguage(TestBed.inject(EnvironmentInjector));
    const dictionaries: Record<string, object> = {
      './assets/i18n/en.json': { LOGIN: 'sign in' },
      './assets/i18n/zh-CN.json': { LOGIN: '登录', SURE: '确定' },
    };
    const asked = TestBed.inject(HttpTestingController).match(() => true);
    for (const each of asked) each.flush(dictionaries[each.request.url]);
    expect([translate.instant('LOGIN'), translate.instant('SURE')]).toEqual([login, sure]);
  },
);
