import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonToolbar } from '@ionic/angular/ion-toolbar';
import { ModalRef, pageParams } from '@app/navigation';
import { switchConfigSelectPage } from '../pages';
import { type Environment, type Side, completeTester } from './environment';

export interface EnvironmentChoice {
  list: readonly Environment[];
  selected: Environment;
  /** Whether the list includes testers' own environments. */
  tester: boolean;
  key: Side;
}

/** The user selects a listed environment, a tester's, or any other address. */
@Component({
  imports: [FormsModule, IonButton, IonButtons, IonContent, IonHeader, IonToolbar],
  templateUrl: './switch-config-select.page.html',
  styles: `
    input[type='radio'] {
      width: 20px;
      height: 20px;
      accent-color: var(--cf-action);
    }
  `,
})
export class SwitchConfigSelectPage {
  readonly params = pageParams(switchConfigSelectPage);
  /** A copy, so typing changes nothing before the user confirms. */
  selected: Environment = { ...this.params.selected };
  private readonly modal = inject<ModalRef<Environment>>(ModalRef);

  constructor() {
    const [, id] = /^tester-(.+)/.exec(this.selected.name) ?? [];
    if (id) this.selected.id = id;
  }

  get isTester(): boolean {
    return this.selected.name.startsWith('tester');
  }

  get isCustom(): boolean {
    return this.selected.name === 'custom';
  }

  isSelected(environment: Environment): boolean {
    const { key } = this.params;
    return environment.name === this.selected.name && environment[key] === this.selected[key];
  }

  selectTester(): void {
    if (!this.isTester) this.selected = { name: 'tester-', id: '' };
  }

  selectCustom(): void {
    if (!this.isCustom) this.selected = { name: 'custom', [this.params.key]: '' };
  }

  changeTester(): void {
    completeTester(this.selected, this.params.key);
  }

  choose(environment: Environment): void {
    void this.modal.close(environment);
  }

  cancel(): void {
    void this.modal.close();
  }
}
