import { Directive, computed, input } from '@angular/core';

let count = 0;

/**
 * For buttons with the same text: adds the text of other elements to the button's name for screen readers, as in `<b
 * #route>杭州 — 北京</b> … <button [about]="[route]">预订</button>`.
 */
@Directive({
  selector: 'button[about]',
  host: { '[id]': 'id', '[attr.aria-labelledby]': 'names()' },
})
export class AboutDirective {
  readonly about = input.required<readonly HTMLElement[]>();

  protected readonly id = `about-${count++}`;
  protected readonly names = computed(() =>
    [this.id, ...this.about().map((each) => (each.id ||= `about-${count++}`))].join(' '),
  );
}
