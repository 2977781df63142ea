/* eslint-disable @angular-eslint/no-input-rename -- the prefix distinguishes these inputs from the element's own attributes */
import { Component, inject, input, model } from '@angular/core';
import { type ListOptions } from '../modal-dialog/list-options';
import { ModalDlgService } from '../modal-dialog/modal-dlg.service';
import { FakeInputComponent } from './fake-input.component';

/**
 * A tap on the element opens a list. The callback `done` in the options gets the item that the user picks: `<button
 * modal-list aria-label="搜索" [dlgOptions]="staffSelector"><i class="icon-search"></i></button>`
 */
@Component({
  selector: '[modal-list]',
  imports: [FakeInputComponent],
  template: `
    <ng-content />
    @if (value() && !opts().listType) {
      <fake-input [placeholder]="placeholder()" />
    }
  `,
  styles: `
    fake-input {
      --placeholder: var(--cf-text);
    }
    /* An icon button has no space for a text. */
    :host(.cf-icon-button) fake-input {
      display: none;
    }
  `,
  host: { '(click)': 'onClick()' },
})
export class ModalListComponent<T = unknown> {
  readonly value = model<T | undefined>(undefined, { alias: 'ngModal' });
  readonly placeholder = input<string | undefined>(undefined, { alias: 'dlgPlaceholder' });
  readonly opts = input.required<ListOptions<T>>({ alias: 'dlgOptions' });

  private readonly dialogs = inject(ModalDlgService);

  async onClick(): Promise<void> {
    const options = this.opts();
    options.placeholder = this.placeholder();
    const picked = await this.dialogs.selectFromList(
      options,
      this.value(),
      options.historyData || [],
      options.listType || false,
    );
    if (!picked) return;
    this.value.set(picked);
    if (typeof options.done === 'function') options.done(picked);
  }
}
