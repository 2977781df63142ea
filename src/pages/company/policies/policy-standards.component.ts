/*
 * Turns a policy and its limits into headed blocks of labels and values. The computed `sections`
 * decides which blocks exist and in which order, and the template draws whatever it returns. A
 * change of either input computes the blocks again.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import { enumHotelLevelToStr, enumPlaneLevelToStr, enumTrainLevelToStr } from '@api/model/enums';
import { CurrencyIntPipe } from '@ui/pipes/numbers.pipes';
import { type PolicyStandards } from './travel-policies.service';

interface Section {
  /**
   * Also the key by which the template tracks the blocks, so two blocks of one policy mustn't
   * share a heading.
   */
  heading: string;
  rows: [label: string, value: string | number][];
}

/** Shows what a travel policy allows. */
@Component({
  selector: 'policy-standards',
  template: `
    @for (section of sections(); track section.heading) {
      <h2 class="cf-section">{{ section.heading }}</h2>
      <section class="cf-card">
        <dl class="cf-facts">
          @for (row of section.rows; track $index) {
            <div>
              <dt>{{ row[0] }}</dt>
              <dd>{{ row[1] }}</dd>
            </div>
          }
        </dl>
      </section>
    }
  `,
  styles: `
    .cf-facts {
      gap: var(--cf-gap);
      padding-block: var(--cf-gap-l);
    }
    dt {
      max-width: 60%;
    }
    dd {
      text-align: end;
    }
  `,
})
export class PolicyStandardsComponent {
  readonly standards = input.required<PolicyStandards>();
  /** Shows the price preferences, which only administrators need. */
  readonly withPreference = input(false, { transform: booleanAttribute });

  protected readonly sections = computed(() => {
    const { policy, domestic, abroad, preference, subsidies } = this.standards();
    const amount = new CurrencyIntPipe();
    const sections: Section[] = [];
    const add = (heading: string, ...rows: Section['rows']) => sections.push({ heading, rows });
    // This block appears for every policy. If no domestic limits were found, the three functions
    // receive undefined and supply the text for that case.
    add(
      '国内差旅标准',
      ['飞机舱位', enumPlaneLevelToStr(domestic?.planeLevels)],
      ['火车座次', enumTrainLevelToStr(domestic?.trainLevels)],
      ['住宿标准', enumHotelLevelToStr(domestic?.hotelLevels)],
    );
    // The flag decides, not the presence of `abroad`, because the service loads those limits even
    // for a policy that isn't open abroad.
    if (policy.isOpenAbroad) {
      add(
        '国际差旅标准',
        ['飞机舱位', enumPlaneLevelToStr(abroad?.planeLevels)],
        ['住宿标准', enumHotelLevelToStr(abroad?.hotelLevels)],
      );
    }
    // Tests the object and not its numbers, so preferences of 0 are shown too. Writing
    // `withPreference` as a bare attribute is enough to turn this on.
    if (preference && this.withPreference()) {
      add('价格偏好设置', ['交通价格偏好', preference.trafficPrefer], ['住宿价格偏好', preference.hotelPrefer]);
    }
    // Without this check, a policy with no subsidy templates would show a heading over an empty
    // card. Otherwise there is one row for each template.
    if (subsidies.length) {
      add(
        '补助模版',
        ...subsidies.map((each): [string, string] => [each.name, `¥${amount.transform(each.subsidyMoney)}元/天`]),
      );
    }
    return sections;
  });
}
