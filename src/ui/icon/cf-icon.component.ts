import { Component, type OnInit, input } from '@angular/core';

/** One icon by its name. The name is read once; where it changes, write `<i [class]="'icon-' + name"></i>`. */
@Component({
  selector: 'cf-icon',
  template: '<i [class]="iconName"></i>',
  styles: ':host { display: inline-flex }',
})
export class CfIconComponent implements OnInit {
  readonly name = input.required<string>();
  protected iconName = '';

  ngOnInit(): void {
    this.iconName = `icon-${this.name()}`;
  }
}
