// Nothing in the app uses this yet.
import { Component, input, output } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';

export interface RewardItem {
  title: string;
  /** Address of its picture. */
  img?: string;
  /** In coins. */
  price: number;
  detail?: string;
  /** Usage notes, a paragraph each. */
  Introductions?: string[];
  /** Whether it is ticked for later, in place of being exchanged at once. */
  canSelected?: boolean;
  isSelected?: boolean;
}

/** What a reward is and costs, with a box to tick where it can be chosen. */
@Component({
  selector: 'reward-detail',
  imports: [AmountPipe],
  templateUrl: './reward-detail.component.html',
  styleUrl: './reward-detail.component.scss',
})
export class RewardDetailComponent {
  readonly data = input.required<RewardItem>();
  readonly detailSelected = input<boolean>();
  readonly isSelected = output<boolean>();
}
