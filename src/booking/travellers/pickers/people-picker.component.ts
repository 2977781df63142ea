/*
 * Shows the list and the search for the pages that pick travellers, but holds no selection itself.
 * The parent page passes in a `PeopleChoice`, which owns both the ticked ids and the loaded list,
 * so the parent can change them while this component is on the screen. The outputs only report
 * ids, and the parent decides what to open or close.
 */
import { Component, type OnInit, booleanAttribute, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ListEndComponent } from '@ui/list-end.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { SearchTravellerComponent } from '../../core/contacts/search-traveller.component';
import { type BookingPerson } from '../../core/traveller';
import { AvatarComponent } from '../../core/twins/avatar.component';
import { type PeopleChoice, tooMany } from './people-choice';

/** Projected content appears above the list. */
@Component({
  selector: 'people-picker',
  imports: [
    AvatarComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    ListEndComponent,
    PageStateComponent,
    SearchTravellerComponent,
    TitleBarComponent,
  ],
  templateUrl: './people-picker.component.html',
  styles: ':host { display: contents }',
})
export class PeoplePickerComponent implements OnInit {
  readonly heading = input.required<string>();
  readonly choice = input.required<PeopleChoice>();
  /** If true, each row shows the mobile number and a button that emits `opened`. */
  readonly detailed = input(false, { transform: booleanAttribute });
  readonly opened = output<string>();
  readonly confirmed = output<string[]>();

  /**
   * Loading can't start in the constructor, because a required input has no value yet there and
   * reading it throws.
   */
  ngOnInit(): void {
    void this.choice().pageList.reload();
  }

  /**
   * Unticking works even when nine people are selected. Only a tenth person is refused, and the
   * selection then stays as it was.
   */
  protected tick(person: BookingPerson): void {
    if (!this.choice().updateSelected(person)) alert(tooMany);
  }
}
