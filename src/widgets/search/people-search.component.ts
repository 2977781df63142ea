/*
 * Searches for people by keyword and lets the user tick them in the list of hits. The search box
 * passes a keyword to `search`, which calls the caller's `query`, and `look` turns each hit into
 * the texts and picture of its row. The ticks live in the caller's array `chosen`: `toggle` edits
 * it in place and then emits `changed`, so parent and search share one state.
 */
import { type AfterViewInit, Component, type OnInit, inject, input, output, viewChild } from '@angular/core';
import { ListEndComponent } from '@ui/list-end.component';
import { KeywordSearch } from '@ui/search/keyword-search';
import { SearchBoxComponent } from '@ui/search/search-box.component';
import { SearchStatusComponent } from '@ui/search/search-status.component';
import { type Pictured } from '@ui/avatar/portrait';
import { PersonRowComponent } from '../staff/person-row.component';
import { MsgboxService } from '../toast/msgbox.service';
import { type FoundItem, type SearchOptions } from './search-options';

export interface PersonLook {
  text?: string | null;
  note?: string | null;
  picture?: Pictured | null;
}

/**
 * A search for people above a darkened page. `--below` is the height of the uncovered area at the bottom of the page.
 */
@Component({
  selector: 'people-search',
  imports: [ListEndComponent, PersonRowComponent, SearchBoxComponent, SearchStatusComponent],
  template: `
    <search-box
      [placeholder]="options().placeholder"
      [pause]="1000"
      [busy]="search.running"
      (keyword)="search.find($event)"
      (giveUp)="giveUp.emit()"
    />
    <div class="dim">
      @if (options().checkbox) {
        <div class="hits">
          @for (item of search.items; track item) {
            @let shown = look()(item);
            <person-row
              [text]="shown.text"
              [note]="shown.note"
              [picture]="shown.picture"
              [checked]="chosen().includes(item.id!)"
              [fixed]="isFixed(item)"
              (toggled)="toggle(item.id!)"
            />
          }
          @if (search.list.hasMore || search.list.error || search.list.gaps.length) {
            <list-end [list]="search.list" />
          }
          <search-status [search]="search" [tellsNone]="!!search.keyword" (retry)="search.find(search.keyword)" />
        </div>
      }
    </div>
  `,
  styles: `
    :host {
      position: absolute;
      inset: 0 0 var(--below);
      display: flex;
      flex-direction: column;
    }
    .dim {
      flex: 1;
      min-height: 0;
      background: rgb(0 0 0 / 30%);
    }
    .hits {
      overflow-y: auto;
      overscroll-behavior: contain;
      max-height: 100%;
      background: var(--cf-card);
    }
  `,
})
export class PeopleSearchComponent<T extends FoundItem> implements OnInit, AfterViewInit {
  readonly options = input.required<SearchOptions<T>>();
  /** A tap changes this array itself, not a copy. */
  readonly chosen = input.required<string[]>();
  /**
   * Runs again whenever the rows are checked for changes, so it should be cheap and free of side
   * effects.
   */
  readonly look = input.required<(item: T) => PersonLook>();
  /**
   * Carries no data, because the parent already holds the changed array.
   */
  readonly changed = output();
  readonly giveUp = output();

  private readonly messages = inject(MsgboxService);
  private readonly box = viewChild.required(SearchBoxComponent);
  protected search!: KeywordSearch<T>;

  ngOnInit(): void {
    // Reads `options` at each search, so a later change of the input applies to the next keyword.
    this.search = new KeywordSearch((keyword) => this.options().query(keyword));
  }

  /**
   * The required view child can't be read before the view exists.
   */
  ngAfterViewInit(): void {
    this.box().focus();
  }

  /** Compares the ids as texts, because some of them are numbers. */
  protected isFixed({ id }: T): boolean {
    // Without the first check, a person without an id would be fixed whenever `defaultId` is
    // missing, because both would become the text 'undefined'. An id '1' matches a `defaultId` of
    // 1.
    return id !== undefined && String(id) === String(this.options().defaultId);
  }

  /**
   * Removal is tried first, so it also works when the limit is reached. With a limit of 2, ['1']
   * can grow to ['1', '2'], but a tap on '3' then only shows `errMsg` and emits nothing. Without a
   * `checkboxOption` there is no limit.
   */
  protected toggle(id: string): void {
    const chosen = this.chosen();
    const { limit = Infinity, errMsg = '' } = this.options().checkboxOption ?? {};
    const at = chosen.indexOf(id);
    if (at >= 0) chosen.splice(at, 1);
    else if (chosen.length < limit) chosen.push(id);
    else return this.messages.log(errMsg);
    this.changed.emit();
  }
}
