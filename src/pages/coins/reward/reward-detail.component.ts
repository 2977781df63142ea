// Nothing in the app uses this yet.
import { Component, input, output } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';

export interface RewardItem {
  title: string;
  img?: string;
  /** In coins. */
  price: number;
  detail?: string;
  /** Usage notes, one paragraph each. */
  Introductions?: string[];
  /** The user selects the reward with a checkbox instead of exchanging it at once. */
  canSelected?: boolean;
  isSelected?: boolean;
}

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
