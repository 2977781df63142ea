// Nothing in the app uses this yet.
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';

/** Explains 帆币, the coins that users spend in the mall. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="关于帆币" />
    <ion-content>
      @for (item of items; track item.question) {
        <section class="cf-card padded">
          <h2><span aria-hidden="true">● </span>{{ item.question }}</h2>
          @for (line of item.answer; track line) {
            <p>{{ line }}</p>
          }
        </section>
      }
    </ion-content>
  `,
  styleUrl: '../answers.scss',
  styles: `
    h2 {
      color: var(--cf-action-text);
    }
    p {
      padding-inline-start: 1.25em;
    }
  `,
})
export class CfCurrencyPage {
  /**
   * Each string of `answer` becomes its own paragraph, so the numbers 1、 and 2、 are part of the
   * text. The template tracks entries by question and paragraphs by their text. Keep the questions
   * distinct, and the lines within one answer too, or Angular gets duplicate keys.
   */
  protected readonly items = [
    { question: '什么是帆币？', answer: ['通过产生差旅节省转化而来的积分值。'] },
    {
      question: '如何获得帆币？',
      answer: [
        '1、员工出差产生节省。实际支出小于总预算，即为该行程产生节省。',
        '2、通过差旅节省与企业奖励比例计算出帆币值。',
      ],
    },
    { question: '帆币可以干什么？', answer: ['可以在澄帆平台兑换相关服务；具体服务内容请在商城中查看。'] },
  ];
}
