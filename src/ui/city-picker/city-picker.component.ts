import {
  ChangeDetectorRef,
  Component,
  type ElementRef,
  type OnInit,
  booleanAttribute,
  inject,
  input,
  output,
  viewChild,
} from '@angular/core';
import { ModalRef } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { latest } from '@shared/latest';
import { scrollTime } from '@shared/motion';
import { PagedList, numberedPages } from '@shared/paged-list';
import { withRecent } from '@shared/recent';
import { storedList } from '@shared/stored-key';
import { ListEndComponent } from '../list-end.component';
import { CitySplicePipe } from '../pipes/names.pipes';
import { SearchBoxComponent } from '../search/search-box.component';
import { TitleBarComponent } from '../title-bar.component';
import { CitySearch } from './city-search';
import { type City, type CitySource } from './city-source';

interface LetterList<C> {
  letter: string;
  cities: PagedList<C>;
}

/** The recently chosen cities, shared by all city pickers. */
const cityHistory = storedList<City>('history_city', 'person');
const allLetters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
/** Letters with which no Chinese syllable begins. */
const disabledCity = [...'IOUV'];

/**
 * The content of a modal in which the user chooses a city: `<city-picker heading="出发城市" tabs [source]="cities"
 * (chosen)="confirm($event)" />`
 */
@Component({
  selector: 'city-picker',
  imports: [CitySplicePipe, IonButton, IonButtons, IonContent, ListEndComponent, SearchBoxComponent, TitleBarComponent],
  templateUrl: './city-picker.component.html',
  styleUrl: './city-picker.component.scss',
})
export class CityPickerComponent<C extends City> implements OnInit {
  readonly heading = input.required<string>();
  readonly source = input.required<CitySource<C>>();
  /** Whether the user can also choose cities abroad. */
  readonly tabs = input(false, { transform: booleanAttribute });
  /** Highlighted in the list of recent cities. */
  readonly current = input<C | null>();
  /** When this emits the chosen city, the page has to close the modal. */
  readonly chosen = output<C>();

  protected readonly modal = inject(ModalRef);
  private readonly screen = inject(ChangeDetectorRef);
  private readonly hotTurn = latest();

  private readonly content = viewChild.required(IonContent);
  private readonly searchBox = viewChild(SearchBoxComponent);
  private readonly letterList = viewChild<ElementRef<HTMLElement>>('letterList');

  protected isAbroad = false;
  protected history = cityHistory.get() as C[];
  /** Undefined while the cities are loading. */
  protected hotCities?: C[];
  /** Whether some or all popular cities couldn't be loaded. */
  protected hotFailed = false;
  protected AtoZ: string[] = [];
  /** The displayed cities with the same initial letter. */
  protected cityList?: LetterList<C>;
  /** The cities of the last tapped letter. Differs from `cityList` while these cities are loading. */
  private wantedList?: LetterList<C>;
  protected markedLetter?: string;

  protected get loadingLetter(): string | undefined {
    return this.wantedList?.cities.state === 'loading' ? this.wantedList.letter : undefined;
  }

  protected searchBegin = false;
  protected keyword = '';
  protected readonly search = new CitySearch((keyword) => this.source().search(keyword));

  protected showBackTop = false;

  ngOnInit(): void {
    void this.checkAbroad(false);
  }

  protected async checkAbroad(isAbroad: boolean): Promise<void> {
    const isOther = isAbroad !== this.isAbroad;
    this.isAbroad = isAbroad;
    this.AtoZ = isAbroad ? allLetters : allLetters.filter((letter) => !disabledCity.includes(letter));
    if (isOther) this.takeLetterAlong();
    this.hotCities = undefined;
    this.hotFailed = false;
    try {
      await this.hotTurn(
        () => this.source().hotCities(isAbroad),
        (cities) => {
          this.hotCities = cities.filter((city) => !!city);
          this.hotFailed = this.hotCities.length < cities.length;
        },
      );
    } catch (error) {
      console.error(error);
      this.hotFailed = true;
    }
  }

  /**
   * After a switch between 国内 and 国际, loads the cities of the selected initial letter again, or deselects the letter if
   * the new tab doesn't have it.
   */
  private takeLetterAlong(): void {
    if (this.markedLetter && !this.AtoZ.includes(this.markedLetter)) {
      this.wantedList = this.cityList = this.markedLetter = undefined;
    }
    void this.wantedList?.cities.restart();
  }

  /** Shows the cities with this initial letter. A second tap on the letter hides them. */
  protected async searchIdx(letter: string): Promise<void> {
    if (this.wantedList?.letter === letter) {
      this.wantedList = this.cityList = undefined;
      if (!this.source().keepsHeadings) this.markedLetter = undefined;
      return;
    }
    const load = (page: number) => this.source().citiesOf(letter, this.isAbroad, page);
    const list = { letter, cities: new PagedList(() => numberedPages(load)) };
    this.wantedList = list;
    this.markedLetter = letter;
    await list.cities.reload();
    if (this.wantedList !== list) return;
    this.cityList = list;
    this.screen.detectChanges();
    await this.scrollToLetterList();
  }

  private async scrollToLetterList(): Promise<void> {
    const list = this.letterList()?.nativeElement;
    if (!list) return;
    const scroller = await this.content().getScrollElement();
    const distance = list.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    await this.content().scrollToPoint(undefined, scroller.scrollTop + distance - 40, scrollTime());
  }

  protected showSearch(): void {
    this.searchBegin = true;
    // Update the screen now, because phones only open the keyboard during the tap.
    this.screen.detectChanges();
    this.searchBox()?.focus();
  }

  protected queryCity(keyword: string): void {
    if (keyword || this.source().searchesEmpty) void this.search.find(keyword);
  }

  /**
   * Tolerates 2 pixels, because iPhones can scroll by one pixel even if all content fits the screen. `Math.min` ignores
   * the bounce at the end.
   */
  protected async scrolled(): Promise<void> {
    const { scrollTop, scrollHeight, clientHeight } = await this.content().getScrollElement();
    this.showBackTop = Math.min(scrollTop, scrollHeight - clientHeight) > 2;
  }

  protected backToTop(): void {
    void this.content().scrollToTop(scrollTime());
  }

  protected confirm(city: C): void {
    // The recent cities are displayed by their names, so a city without a name isn't stored there.
    this.history = city.name ? withRecent(this.history, city) : this.history.filter(({ id }) => id !== city.id);
    cityHistory.set(this.history);
    this.chosen.emit(city);
  }
}
