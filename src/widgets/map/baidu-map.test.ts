import { TestBed } from '@angular/core/testing';
import { BaiduMapComponent } from './baidu-map.component';
import { type MapRecord } from './marks';

/** The maps that were drawn: where each ended up, and the positions of its marks. */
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
    for (const [name, value] of Object.entries({ showMarker: true, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    fixture.detectChanges();
    return fixture;
  };

  beforeEach(() => vi.useFakeTimers());
  afterEach(() => {
    vi.useRealTimers();
    drawn.length = 0;
  });

  it('waits for the map service as long as it takes, and asks for its script once', async () => {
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
    await vi.advanceTimersByTimeAsync(0);
    expect(drawn).toEqual(Array(2).fill({ centre: [121, 31, 10], marks: [[121, 31]] }));
  });

  it('is drawn again while its page opens, unless the user has begun to use it, and whenever its records change', async () => {
    const cities = [{ ...place, latitude: 40 }, place];
    const fixture = create({ mapOptions: place, mapOptionsCity: cities });
    const countAfter = async (time: number) => {
      await vi.advanceTimersByTimeAsync(time);
      return drawn.length;
    };
    expect([await countAfter(0), await countAfter(500), await countAfter(1000), await countAfter(5000)]).toEqual([
      1, 2, 3, 3,
    ]);
    const all = [
      [121, 40],
      [121, 31],
    ];
    expect(drawn[2]).toEqual({ centre: [121, 31, 5], marks: all });

    fixture.componentRef.setInput('mapOptionsCity', [cities[0]]);
    fixture.detectChanges();
    expect([await countAfter(499), await countAfter(1)]).toEqual([3, 4]);
    fixture.destroy();

    const used = create({ mapOptions: place });
    await countAfter(0);
    used.nativeElement.querySelector('#container').dispatchEvent(new Event('pointerdown'));
    expect(await countAfter(5000)).toBe(5);
  });

  it('shows the place that the page has chosen, and keeps its position in the record', async () => {
    const options: MapRecord = { ...place };
    const fixture = create({ mapOptions: options });
    await vi.advanceTimersByTimeAsync(2000);
    const choose = (selectedPlace: object) => {
      fixture.componentRef.setInput('selectedPlace', selectedPlace);
      fixture.detectChanges();
      return drawn.at(-1);
    };
    choose({ title: '虹桥' });
    expect(options).toEqual({ ...place, hasSelected: false });
    expect(choose({ title: '虹桥', point: { lng: 120, lat: 30 } })).toEqual({
      centre: [120, 30, 15],
      marks: [[120, 30]],
    });
    expect(options).toMatchObject({ latitude: 30, longitude: 120 });
    expect(choose({ latitude: 22, longitude: 114 })?.centre).toEqual([114, 22, 5]);
  });
});
