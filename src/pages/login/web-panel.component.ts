/*
 * Shows a page's content in a panel over the wide night sea, beside a strip with the logo and the
 * filing number. In windows from 810px, the panel is 810px wide: 320px for the strip, 490px for
 * the content. In narrower ones, the strip moves above the content and the panel fills the width.
 * The picture is positioned absolutely, so it takes no space in the grid, and the panel, which
 * follows it, is painted on top.
 */
import { Component } from '@angular/core';
import { settings } from '@settings';
import { NightSeaComponent } from './night-sea.component';

/** The layout of pages for a browser window. */
@Component({
  selector: 'web-panel',
  imports: [NightSeaComponent],
  template: `
    <night-sea wide />
    <section>
      <aside>
        <img src="assets/images/logo-white.svg" alt="澄帆商旅" />
        <small>{{ filingNumber }}</small>
      </aside>
      <main><ng-content /></main>
    </section>
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      box-sizing: border-box;
      min-height: 100%;
      background: var(--cf-night);
    }
    night-sea {
      position: absolute;
    }
    section {
      position: relative;
      display: flex;
      width: 810px;
      min-height: 600px;
      overflow: hidden;
      border-radius: var(--cf-radius);
      box-shadow: var(--cf-shadow-float);
    }
    aside {
      display: flex;
      flex: 0 0 320px;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      gap: var(--cf-gap-l);
      background: var(--cf-action);
      color: #fff;
    }
    img {
      width: 88px;
      height: 100px;
    }
    main {
      flex: 1;
      min-width: 0;
      background: var(--cf-card);
    }

    @media (max-width: 809px) {
      section {
        flex-direction: column;
        width: 100%;
        height: auto;
        min-height: 100%;
        border-radius: 0;
      }
      aside {
        flex: none;
        padding: var(--cf-gap-l);
        padding-top: calc(var(--cf-safe-top) + var(--cf-gap-l));
      }
    }
  `,
})
export class WebPanelComponent {
  /**
   * Read once, when the component is created.
   */
  protected readonly filingNumber = settings.filingNumber;
}
