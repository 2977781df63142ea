/*
 * Tests the landmark field through its real dialog service, with only `Overlays` replaced. The
 * fake modal records the options it was opened with and closes at once with `picked`, so each call
 * of `showSelectorDlg` runs through to the `done` callback.
 */
import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/navigation';
import { daysFromToday } from '@shared/dates';
import { type LandmarkOptions } from './map-params';
import { SelectorMapComponent } from './selector-map.component';

describe('landmark field', () => {
  const picked = { title: '西湖', address: '杭州市', point: { lat: 30.24, lng: 120.15 } };
  let opened: unknown[];
  const field = (inputs: object) => {
    const fixture = TestBed.createComponent(SelectorMapComponent);
    for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
    // The tests call the component's method directly, so the template needn't be rendered and
    // change detection isn't run.
    return fixture.componentInstance;
  };

  beforeEach(() => {
    opened = [];
    const modal = (_page: unknown, { options }: { options: LandmarkOptions }) => {
      // The copy keeps the options as they were at opening. Both fields write their city into the
      // same object, so without it both entries would show 某地.
      opened.push({ ...options });
      return { closed: Promise.resolve({ data: picked }) };
    };
    TestBed.overrideProvider(Overlays, { useValue: { modal } });
  });

  it('opens the map at its own city, even if several fields share their options', async () => {
    const options: LandmarkOptions = { done: (landmark, idx) => `${idx} ${landmark.title}` };
    const hangzhou = field({ options, place: '杭州', latitude: 30.29, longitude: 120.16, idx: 1 });
    const elsewhere = field({ options, place: '某地', idx: 2 });
    expect(await hangzhou.showSelectorDlg()).toBe('1 西湖');
    expect(await elsewhere.showSelectorDlg()).toBe('2 西湖');
    const position = { latitude: 30.29, longitude: 120.16, title: '选择地标', done: options.done };
    // The second field has no coordinates of its own, so it changes only `city`, and the position
    // written by the first field remains.
    expect(opened).toEqual([
      { ...position, city: '杭州' },
      { ...position, city: '某地' },
    ]);
  });

  it("doesn't open the map for a past destination of an existing trip", async () => {
    const open = (isModifiedTripPlan: boolean, endDate: unknown) =>
      field({ options: {}, isModifiedTripPlan, destination: { endDate } }).showSelectorDlg();
    expect(await open(true, daysFromToday(-1, 23).toDate())).toBe(false);
    expect(opened).toHaveLength(0);
    // A destination that ends today can still be changed, and so can a past one if the trip isn't
    // being modified. Both calls open the map, hence two entries.
    await open(true, daysFromToday(0).toDate());
    await open(false, daysFromToday(-1).toDate());
    expect(opened).toHaveLength(2);
  });
});
