import { Component, input } from '@angular/core';

/** A placeholder for buttons that look like input fields. */
@Component({
  selector: 'fake-input',
  template: `
    @if (!value()) {
      <span class="placeholder-div">{{ placeholder() }}</span>
    }
  `,
  styles: '.placeholder-div { color: var(--placeholder, var(--cf-text-quiet)) }',
})
export class FakeInputComponent {
  readonly value = input<unknown>();
  readonly placeholder = input<string>();
}
