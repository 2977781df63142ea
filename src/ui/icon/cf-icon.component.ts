/*
 * Renders an `<i>` whose class is "icon-" plus the given name: "plane" becomes `icon-plane`.
 */
import { Component, input } from '@angular/core';

@Component({
  selector: 'cf-icon',
  template: `<i [class]="'icon-' + name()"></i>`,
  styles: ':host { display: inline-flex }',
})
export class CfIconComponent {
  readonly name = input.required<string>();
}
