// Nothing in the app uses this yet.
import { type EnvironmentInjector, createEnvironmentInjector } from '@angular/core';
import { TranslateService, provideTranslateService } from '@ngx-translate/core';
import { provideTranslateHttpLoader } from '@ngx-translate/http-loader';

/** Loads the dictionaries for the browser's language. The first page needs none, so load this file later. */
export function chooseLanguage(app: EnvironmentInjector): TranslateService {
  const loader = provideTranslateHttpLoader({ prefix: './assets/i18n/', suffix: '.json' });
  const providers = [provideTranslateService({ loader, fallbackLang: 'zh-CN' })];
  const translate = createEnvironmentInjector(providers, app).get(TranslateService);
  translate.addLangs(['zh-CN', 'en']);
  const language = translate.getBrowserLang() ?? '';
  translate.use(/en|zh-CN/.test(language) ? language : 'zh-CN');
  return translate;
}
