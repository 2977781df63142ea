/*
 * Tests the map component against a fake map service that draws nothing. Each fake map adds a live
 * record of its centre and markers to `drawn`, which the tests compare with what they expect. Time
 * and element size are under the tests' control: the timers are fake, and the replaced
 * `ResizeObserver` reports only after `show` is called. The first test puts `BMap` on `window` and
 * calls the script's callback. The cleanup doesn't remove that global, and the other tests rely on
 * it, so the first test has to run before them.
 */
import { TestBed } from '@angular/core/testing';
import { BaiduMapComponent } from './baidu-map.component';
import { type MapRecord } from './marks';

/** All maps that were drawn: the last centre and zoom, and the positions of the markers. */
const drawn: { centre?: unknown[]; marks: unknown[] }[] = [];

class Nothing {
  addEventListener() {}
  setIcon() {}
}
const service = {
  Map: class extends Nothing {
    private readonly view: (typeof drawn)[0] = { marks: [] };
    constructor() {
      super();
      drawn.push(this.view);
    }
    centerAndZoom({ lng, lat }: { lng: number; lat: number }, zoom: number) {
      this.view.centre = [lng, lat, zoom];
    }
    addOverlay({ at }: { at: unknown }) {
      this.view.marks.push(at);
    }
    /**
     * Replaces the list inside the recorded object, so an entry in `drawn` holds just the markers
     * added since the last clearing.
     */
    clearOverlays() {
      this.view.marks = [];
    }
    addControl() {}
    enableScrollWheelZoom() {}
  },
  Marker: class extends Nothing {
    readonly at: unknown[];
    constructor({ lng, lat }: { lng: number; lat: number }) {
      super();
      this.at = [lng, lat];
    }
  },
  Point: class {
    constructor(
      readonly lng: number,
      readonly lat: number,
    ) {}
  },
  ...Object.fromEntries(
    ['Size', 'Icon', 'ScaleControl', 'MapTypeControl', 'OverviewMapControl', 'NavigationControl'].map((name) => [
      name,
      Nothing,
    ]),
  ),
};

describe('map', () => {
  const place = { title: '选择地标', latitude: 31, longitude: 121 };
  const create = (inputs: object) => {
    const fixture = TestBed.createComponent(BaiduMapComponent);
    // The spread comes second, so a test can override the default, as the next test does with
    // `showMarker: false`.
    for (const [name, value] of Object.entries({ showMarker: true, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    fixture.detectChanges();
    return fixture;
  };

  /** Gives the map's element a size, as when its page appears. */
  let show: () => void;

  beforeEach(() => {
    vi.useFakeTimers();
    // A promise runs its executor immediately, so `show` is assigned before the test body starts.
    // Components that begin observing after `show()` are still told, because the promise stays
    // resolved.
    const placed = new Promise<void>((resolve) => (show = resolve));
    vi.stubGlobal(
      'ResizeObserver',
      class {
        constructor(private readonly changed: () => void) {}
        observe(box: HTMLElement) {
          void placed.then(() => {
            Object.defineProperty(box, 'clientHeight', { value: 600 });
            this.changed();
          });
        }
        disconnect() {}
      },
    );
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    vi.useRealTimers();
    // Empties the array in place, because the fake maps keep pushing to this same constant.
    drawn.length = 0;
  });

  it('loads the script only once, and draws the map after the script has loaded and the element has a size', async () => {
    create({ mapOptions: place });
    create({ mapOptions: place });
    await vi.advanceTimersByTimeAsync(5000);
    expect(drawn).toHaveLength(0);

    const scripts = document.querySelectorAll<HTMLScriptElement>('#baiduMap');
    expect(scripts).toHaveLength(1);
    expect(scripts[0].src).toMatch(/\?v=2\.0&ak=\w{32}&callback=baidumapinit&s=1$/);
    scripts[0].dispatchEvent(new Event('load'));
    Object.assign(window, { BMap: service });
    window.baidumapinit!();
    // Advancing by zero milliseconds still lets pending promise callbacks run. The callback has
    // fired by now, but the elements have no size yet, so nothing may be drawn.
    await vi.advanceTimersByTimeAsync(0);
    expect(drawn).toHaveLength(0);
    show();
    await vi.advanceTimersByTimeAsync(0);
    // Longitude comes first: `place` with latitude 31 and longitude 121 gives the centre [121, 31,
    // 10]. The two entries belong to the two components, which share one script element.
    expect(drawn).toEqual(Array(2).fill({ centre: [121, 31, 10], marks: [[121, 31]] }));
  });

  it("shows new records at once, but doesn't move a map in use when only the cities arrive", async () => {
    const fixture = create({ isStaffMap: true, mapOptions: { longitude: 116, latitude: 39 }, showMarker: false });
    const bind = (inputs: object) => {
      for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
    };
    const beforeCities = [116, 39, 5];
    show();
    const cities = [{ ...place, latitude: 40 }, place];
    await vi.advanceTimersByTimeAsync(5000);
    expect(drawn).toEqual([{ centre: beforeCities, marks: [] }]);

    // Stands for a user touching the map. After it, the arriving cities add markers, but the
    // centre must stay at [116, 39, 5].
    fixture.nativeElement.querySelector('#container').dispatchEvent(new Event('pointerdown'));
    bind({ mapOptions: place, mapOptionsCity: cities, showMarker: true });
    const late = {
      centre: beforeCities,
      marks: [
        [121, 40],
        [121, 31],
      ],
    };
    // No timer is advanced between `bind` and this check, so the drawing has to happen during
    // change detection itself.
    expect(drawn).toEqual([late]);

    bind({ mapOptionsCity: [cities[0]] });
    const other = { centre: [121, 40, 5], marks: [[121, 40]] };
    // A changed city list makes a second map centred on its city, while the entry for the first
    // map keeps its two markers.
    expect(drawn).toEqual([late, other]);
    await vi.advanceTimersByTimeAsync(5000);
    expect(drawn).toHaveLength(2);
  });

  it('shows the place that the page has chosen, and stores its position in the record', async () => {
    // A copy, because the component writes into the record and `place` is shared by all the tests.
    const options: MapRecord = { ...place };
    const fixture = create({ mapOptions: options });
    show();
    await vi.advanceTimersByTimeAsync(2000);
    const choose = (selectedPlace: object) => {
      fixture.componentRef.setInput('selectedPlace', selectedPlace);
      fixture.detectChanges();
      return drawn.at(-1);
    };
    choose({ title: '虹桥' });
    // A choice with just a title leaves the coordinates alone. With a `point`, the next choice
    // moves the map to zoom 15 and overwrites the record's position.
    expect(options).toEqual({ ...place, hasSelected: false });
    expect(choose({ title: '虹桥', point: { lng: 120, lat: 30 } })).toEqual({
      centre: [120, 30, 15],
      marks: [[120, 30]],
    });
    expect(options).toMatchObject({ latitude: 30, longitude: 120 });
    expect(choose({ latitude: 22, longitude: 114 })?.centre).toEqual([114, 22, 5]);
  });
});
