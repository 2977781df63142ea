/*
 * Maps the number of a trade type to a character on a coloured disc. The mark is computed from the
 * input, so it follows when the parent passes another kind.
 */
import { Component, computed, input } from '@angular/core';
import { tradeType } from '@api/model/enums';

/**
 * Kinds may be missing here. The lookup then gives undefined, and the template shows no character
 * and no background.
 */
const marks: Partial<Record<number, { character: string; colour: string }>> = {
  [tradeType.TOPUP]: { character: '充', colour: '#488aff' },
  [tradeType.UNLOCK]: { character: '充', colour: 'red' },
  [tradeType.AWARD]: { character: '奖', colour: '#ef473a' },
  [tradeType.DEDUCT]: { character: '花', colour: '#ffa225' },
};

/** Shows the kind of a coin change as one character, such as 奖. */
@Component({
  selector: 'trade-mark',
  template: `<span class="cf-disc" [style.background]="mark()?.colour ?? 'none'">{{ mark()?.character }}</span>`,
  styles: `
    .cf-disc {
      color: var(--cf-card);
      font-size: 1em;
    }
  `,
})
export class TradeMarkComponent {
  readonly kind = input<number>();
  protected readonly mark = computed(() => marks[this.kind() ?? 0]);
}
