/*
 * Tries the navigation with a page that opens further copies of itself, on the stack or as a
 * modal, and logs each hook as it runs. All copies get the same `log` array, so the list shows the
 * events of the whole trial in order. The flags in the parameters make a copy refuse to be entered
 * or left, and the opener logs how each push, modal or alert ended.
 */
import { Component, inject } from '@angular/core';
import { IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';
import {
  BackButton,
  type Leaving,
  ModalRef,
  Overlays,
  type PageHooks,
  PagePlace,
  PageStack,
  page,
  pageParams,
} from '@app/navigation';

interface TrialParams {
  name: string;
  /** Shared by all pages of a trial: what happened, in order. */
  log: string[];
  /**
   * Makes `pageCanEnter` answer false. An absent flag counts as permission.
   */
  refusesEntry?: boolean;
  refusesLeave?: boolean;
}

/**
 * The class is declared further down, so it may only be named inside this function, which runs
 * later. Using it directly here would throw while the module loads.
 */
export const trialPage = page<TrialParams, string>('TrialPage', () => Promise.resolve(TrialPage));

/** A page that can be told how to behave, and writes down what happens to it. */
@Component({
  imports: [BackButton, IonButton, IonButtons, IonContent, IonHeader, IonTitle, IonToolbar],
  template: `
    <ion-header>
      <ion-toolbar>
        <ion-buttons slot="start"><back-button /></ion-buttons>
        <ion-title>{{ name }}</ion-title>
      </ion-toolbar>
    </ion-header>
    <ion-content class="ion-padding">
      <ion-button (click)="push({})">push</ion-button>
      <ion-button (click)="push({ refusesEntry: true })">push refused</ion-button>
      <ion-button (click)="push({ refusesLeave: true })">push sticky</ion-button>
      <ion-button (click)="stack.pop()">pop</ion-button>
      <ion-button (click)="stack.popToRoot()">root</ion-button>
      <ion-button (click)="modal()">modal</ion-button>
      <ion-button (click)="modal('lower')">lower</ion-button>
      <ion-button (click)="modal('clear')">clear</ion-button>
      <ion-button (click)="modalRef?.close('result of ' + name, 'done')">close</ion-button>
      <ion-button (click)="alert()">alert</ion-button>
      <ion-button (click)="overlays.toast({ message: 'toast', duration: 1000, position: 'middle' })">toast</ion-button>
      <ol>
        @for (line of log; track $index) {
          <li>{{ line }}</li>
        }
      </ol>
    </ion-content>
  `,
})
export class TrialPage implements PageHooks {
  /**
   * Opened without parameters, the page starts a new trial as 'A' with an empty log.
   */
  protected readonly params = pageParams<TrialParams | undefined>() ?? { name: 'A', log: [] };
  protected readonly name = this.params.name;
  protected readonly log = this.params.log;
  protected readonly stack = inject(PageStack);
  protected readonly place = inject(PagePlace);
  protected readonly overlays = inject(Overlays);
  /**
   * Null when the page isn't in a modal, so the template's close button then does nothing.
   */
  protected readonly modalRef = inject(ModalRef, { optional: true });

  /**
   * Writes before it answers, so a refused page still leaves a line in the log.
   */
  pageCanEnter() {
    this.write('can enter?');
    return !this.params.refusesEntry;
  }
  pageWillEnter() {
    this.write('will enter');
  }
  pageDidEnter() {
    this.write('did enter');
  }
  pageCanLeave() {
    this.write('can leave?');
    return !this.params.refusesLeave;
  }
  pageWillLeave(how: Leaving) {
    this.write(`will leave ${how}`);
  }
  pageDidLeave(how: Leaving) {
    this.write(`did leave ${how}`);
  }

  protected async push(how: Partial<TrialParams>) {
    // Uses the stack's length before the push: from 'A' with one page on the stack, the new page
    // is 'A1', and from there 'A12'.
    const name = `${this.name}${this.stack.pages.length}`;
    // `how` comes last, so it can add the refusal flags or override the name and log.
    const happened = await this.stack.push(trialPage, { name, log: this.log, ...how });
    this.write(`pushed ${name}: ${happened}`);
  }

  protected async modal(cover: 'full' | 'lower' | 'clear' = 'full') {
    // Waits for the modal to close, so this line follows those that the modal has written before.
    const { data, role } = await this.overlays.modal(trialPage, { name: 'M', log: this.log }, { cover }).closed;
    this.write(`closed with ${data}, ${role}`);
  }

  protected async alert() {
    const { role } = await this.overlays.alert({ title: '提示', message: 'hello', buttons: ['确定'] }).closed;
    this.write(`alert ${role}`);
  }

  private write(line: string) {
    // Appends in place. Assigning a new array would cut this page off from the log that the others
    // share.
    this.log.push(`${this.name} ${line}`);
  }
}
