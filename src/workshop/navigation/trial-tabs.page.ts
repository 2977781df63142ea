/*
 * Shows three tabs that all use `trialPage` and passes its own `record` to each, so their events
 * share one list. The third page refuses entry.
 */
import { Component } from '@angular/core';
import { type PageTab, PageTabs, pageParams } from '@app/navigation';
import { trialPage, trialTabsPage } from './pages';

@Component({
  imports: [PageTabs],
  template: '<page-tabs [tabs]="tabs" />',
})
export class TrialTabsPage {
  /**
   * Must stay above `tabs`, whose initialiser reads it.
   */
  private readonly record = pageParams(trialTabsPage).record;

  protected readonly tabs: PageTab[] = [
    { title: '标签一', icon: 'icon-index', page: trialPage, params: { name: '标签一的页', record: this.record } },
    { title: '标签二', icon: 'icon-plane', page: trialPage, params: { name: '标签二的页', record: this.record } },
    {
      title: '标签三',
      icon: 'icon-personal',
      page: trialPage,
      params: { name: '标签三的页', record: this.record, manner: 'refuses' },
    },
  ];
}
