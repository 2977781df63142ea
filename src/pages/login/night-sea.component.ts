import { Component, booleanAttribute, input } from '@angular/core';

/** The background of pages for users who aren't logged in: `<night-sea slot="fixed" />`. */
@Component({
  selector: 'night-sea',
  template: `
    <picture>
      @if (wide()) {
        <source media="(min-width: 640px)" srcset="assets/images/night-sea-wide.svg" />
      }
      <img src="assets/images/night-sea.svg" alt="" />
    </picture>
  `,
  styles: `
    :host {
      inset: 0;
      overflow: hidden;
      container-type: size;
    }
    img {
      width: 100%;
      height: 100%;
      object-fit: cover;
      object-position: bottom;
    }
    /* On low screens, cuts off the foot of the picture, so the sun stays below the login form. */
    :host(:not([wide])) img {
      height: max(100%, 480px + 80cqw + var(--cf-safe-top));
    }
    picture {
      display: contents;
    }

    /* On even lower screens, the form would cover the boat. */
    @media (max-height: 639px) {
      :host {
        display: none;
      }
    }
  `,
})
export class NightSeaComponent {
  /** Whether the page fills the whole browser window. Wide windows then get a wide picture. */
  readonly wide = input(false, { transform: booleanAttribute });
}
