/*
 * Shows a row of star buttons and, if wanted, a word for the score. The stars up to the current
 * score are lit, and a tap writes the new score into the currentStar model, which passes it to a
 * parent that binds it.
 */
import { Component, input, model } from '@angular/core';
import { LoggerComponent } from '../core/logger.component';

const grades = ['很差', '差', '一般', '好', '很好'];

/**
 * Rounds up and then keeps the result between 1 and 5, so a score outside the range still gets a
 * word: 3.2 becomes 4 and gives '好', 0 gives '很差' and 9 gives '很好'.
 */
export function getRateText(score: number): string {
  return grades[Math.min(Math.max(Math.ceil(score), 1), grades.length) - 1];
}

@Component({
  selector: 'CFRating',
  template: `
    <div role="group" [attr.aria-label]="'评分' + currentStar() + '星'">
      @for (star of starArr; track star) {
        @let isLit = star <= currentStar();
        <button
          type="button"
          [attr.aria-label]="star + '星'"
          [attr.aria-pressed]="isLit"
          [disabled]="!readOnly()"
          (click)="rating(star)"
        >
          <i [class]="isLit ? 'icon-level' : 'icon-level-line'"></i>
        </button>
      }
    </div>
    @if (rateTextFlag()) {
      <p>{{ getRateText(currentStar()) }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
      color: var(--cf-mark-text);
      text-align: center;
    }
    button {
      width: var(--cf-touch);
      height: var(--cf-touch);
      color: var(--cf-mark);
      font-size: 1.875rem;
      line-height: 1;
      text-align: center;
    }
  `,
})
export class CfRateComponent extends LoggerComponent {
  // Nothing in the app uses this yet.
  /** Later changes of this input are ignored. */
  readonly maxStar = input(5);
  readonly currentStar = model(5);
  /** Despite its name: if true, the user can tap a star. */
  readonly readOnly = input(true);
  // Nothing in the app uses this yet.
  readonly rateTextFlag = input(true);

  protected readonly logName = '倒计时';
  /**
   * Templates reach just the members of their class, so the function is repeated here.
   */
  protected readonly getRateText = getRateText;
  protected starArr: number[] = [];

  override ngOnInit(): void {
    super.ngOnInit();
    // Built here because inputs have no bound values yet while the fields are initialised. A
    // maxStar of 5 gives 1 to 5.
    this.starArr = Array.from({ length: this.maxStar() }, (_, at) => at + 1);
  }

  protected rating(star: number): void {
    this.currentStar.set(star);
  }
}
