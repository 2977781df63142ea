import { ChangeDetectorRef, Component, type ElementRef, inject, viewChild } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { hotCities } from '@app/services/hot-cities';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Place } from '@models/place/place';
import { latest } from '@shared/latest';
import { PagedList, numberedPages } from '@shared/paged-list';
import { withRecent } from '@shared/recent';
import { storedList } from '@shared/stored-key';
import { ListEndComponent } from '@ui/list-end.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CitySplicePipe } from '@widgets/pipes/names.pipes';
import { SearchBoxComponent } from '@widgets/search/search-box.component';
import { selectCityPage } from '../pages';
import { PlaceQueries } from './place-queries';

export interface SelectCityParams {
  title: string;
  /** What was chosen so far. */
  val?: Place | null;
}

/** The places of a letter, as far as the user has scrolled. */
interface LetterList {
  first_letter: string;
  cities: PagedList<Place>;
}

/** The city pickers of the packages keep their choices under the same key. */
const cityHistory = storedList<Place>('history_city');
/** No Chinese syllable begins with these. */
const disabledCity = [...'IOUV'];

/** A modal in which the user chooses a place: a recent or a popular one, by its first letter, or by searching. */
@Component({
  imports: [CitySplicePipe, IonButton, IonButtons, IonContent, ListEndComponent, SearchBoxComponent, TitleBarComponent],
  templateUrl: './select-city.page.html',
  styleUrl: './select-city.page.scss',
})
export class SelectCityPage implements PageHooks {
  private readonly modal = inject<ModalRef<Place>>(ModalRef);
  private readonly cities = inject(CityService);
  private readonly places = inject(PlaceQueries);
  private readonly screen = inject(ChangeDetectorRef);
  private readonly hotTurn = latest();

  private readonly content = viewChild.required(IonContent);
  private readonly searchBox = viewChild(SearchBoxComponent);
  private readonly letterList = viewChild<ElementRef<HTMLElement>>('letterList');

  protected readonly title: string;
  protected readonly val?: Place | null;

  protected isAbroad = false;
  protected history_city = cityHistory.get();
  /** Nothing while they are loading. */
  protected hotCities?: Place[];
  protected AtoZ: string[] = [];
  /** The open list. */
  protected cityList?: LetterList;
  /** The list that the user has asked for: the open one, or one on its way. */
  protected wantedList?: LetterList;

  protected searchBegin = false;
  protected keyword = '';
  /** Nothing before the first search. */
  protected keyList?: Place[];
  /** The number of the last search, and that of the one whose hits are on screen. */
  protected searchIndex = 0;
  protected useIndex = 0;
  protected searching = false;

  protected showBackTop = false;

  constructor() {
    const { title, val } = pageParams(selectCityPage);
    this.title = title;
    this.val = val;
  }

  pageWillEnter(): void {
    void this.checkAbroad(this.isAbroad);
  }

  protected async checkAbroad(isAbroad: boolean): Promise<void> {
    this.isAbroad = isAbroad;
    const letters = [...'ABCDEFGHIJKLMNOPQRSTUVWXYZ'];
    this.AtoZ = isAbroad ? letters : letters.filter((letter) => !disabledCity.includes(letter));
    this.hotCities = undefined;
    const lookups = hotCities[isAbroad ? 'abroad' : 'domestic'].map(({ id }) => this.cities.getCity(id));
    await this.hotTurn(
      () => Promise.allSettled(lookups),
      (answers) => {
        this.hotCities = answers.flatMap((answer) => (answer.status === 'fulfilled' && answer.value) || []);
      },
    );
  }

  /** Opens the list of a letter, and closes it when it is the open one. */
  protected async searchIdx(letter: string): Promise<void> {
    if (this.wantedList?.first_letter === letter) {
      this.wantedList = this.cityList = undefined;
      return;
    }
    const { isAbroad } = this;
    const load = (page: number) => this.places.getCitiesByLetter(letter, isAbroad, page);
    const list = { first_letter: letter, cities: new PagedList(() => numberedPages(load)) };
    this.wantedList = list;
    await list.cities.reload();
    if (this.wantedList !== list) return;
    if (list.cities.error) {
      this.wantedList = this.cityList;
      return;
    }
    this.cityList = list;
    this.screen.detectChanges();
    await this.scrollToLetterList();
  }

  private async scrollToLetterList(): Promise<void> {
    const list = this.letterList()?.nativeElement;
    if (!list) return;
    const scroller = await this.content().getScrollElement();
    const distance = list.getBoundingClientRect().top - scroller.getBoundingClientRect().top;
    await this.content().scrollToPoint(undefined, scroller.scrollTop + distance - 40, 300);
  }

  protected showSearch(): void {
    this.searchBegin = true;
    // A phone opens its keyboard only while the tap is being handled.
    this.screen.detectChanges();
    this.searchBox()?.focus();
  }

  protected backToTop(): void {
    void this.content().scrollToTop(300);
  }

  /** Searches may overtake each other: hits never make room for those of an earlier search. */
  protected async queryCity(keyword: string): Promise<void> {
    const number = ++this.searchIndex;
    this.searching = true;
    try {
      const hits = await this.places.queryAllPlaces(keyword);
      if (this.useIndex >= number) return;
      this.useIndex = number;
      this.keyList = hits;
    } catch (error) {
      console.error(error);
    } finally {
      if (number === this.searchIndex) this.searching = false;
    }
  }

  protected confirm(place: Place): void {
    cityHistory.set(withRecent(this.history_city, place));
    void this.modal.close(place);
  }

  protected dismiss(): void {
    void this.modal.close();
  }

  protected namesOf(places: Place[] = []): string {
    return places.map(({ name }) => name).join(',');
  }

  /** What tells a place of the letter list from others of its name. */
  protected noteOf({ isAbroad, code, rootParent }: Place): string {
    if (!rootParent) return '';
    return isAbroad && code ? `(${code}/${rootParent.name})` : `(${rootParent.name})`;
  }
}
