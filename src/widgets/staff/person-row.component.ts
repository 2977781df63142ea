/*
 * Renders the whole row as one button with the role of a checkbox. It keeps no state of its own: a
 * tap only emits `toggled`, and the icon changes once the parent has updated its selection and
 * passed a new `checked` down.
 */
import { Component, input, output } from '@angular/core';
import { type Pictured } from '@ui/avatar/portrait';
import { AvatarComponent } from '../avatar/avatar.component';

/** `--mark` is the colour of the checked checkbox. */
@Component({
  selector: 'person-row',
  imports: [AvatarComponent],
  template: `
    <button
      type="button"
      class="cf-row"
      role="checkbox"
      [attr.aria-checked]="checked()"
      [attr.aria-disabled]="fixed()"
      (click)="toggle()"
    >
      <i [class]="checked() ? 'icon-check-mark-block' : 'icon-radio'" [class.no-change]="fixed()"></i>
      @if (picture(); as person) {
        <avatar [staff]="person" />
      }
      <span class="main">
        <span class="cf-cut">{{ text() }}</span>
        @if (note()) {
          <small>{{ note() }}</small>
        }
      </span>
    </button>
  `,
  styles: `
    .cf-row {
      min-height: 60px;
      padding-block: 0;

      > .icon-check-mark-block:not(.no-change) {
        color: var(--mark, var(--cf-done));
      }
      > i {
        color: var(--cf-text-quiet);
      }
    }
    .main > * {
      display: block;
      line-height: 1.35;
    }
    /* If the row has no note below it, the text may take two lines. It may be the long name of a travel policy. */
    .cf-cut:only-child {
      display: -webkit-box;
      white-space: normal;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
  `,
})
export class PersonRowComponent {
  readonly text = input<string | null>();
  /** The text of the second line. */
  readonly note = input<string | null>();
  /**
   * Without a picture, the row has no avatar at all, not an empty space.
   */
  readonly picture = input<Pictured | null>();
  readonly checked = input(false);
  /** Whether taps on the row have no effect. */
  readonly fixed = input(false);
  readonly toggled = output();

  /**
   * A fixed row has `aria-disabled` but not `disabled`, so its button still takes focus and
   * clicks. This check alone keeps such a tap from reaching the parent.
   */
  protected toggle(): void {
    if (!this.fixed()) this.toggled.emit();
  }
}
