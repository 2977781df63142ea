/*
 * Tests two date fields: one that only shows a date and asks the page for a calendar, and one that
 * opens a picker itself. For the second, `openCalendar` replaces both pickers with simple objects,
 * and each `tap` waits for the picker's answer before it reads the text. The expected times are
 * fixed to the app's time zone, +08:00.
 */
import { TestBed } from '@angular/core/testing';
import { DatePicker } from '@app/navigation';
import { NativeDatePicker } from '@app/platform/native-date-picker';
import { formatDate } from '@shared/dates';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { CalendarComponent } from './calendar.component';

describe('date fields', () => {
  it('show a date and ask the page for a calendar, except if they are read-only', () => {
    const fixture = TestBed.createComponent(AntCalendarInputComponent);
    const field: HTMLElement = fixture.nativeElement;
    const asked: boolean[] = [];
    fixture.componentInstance.dateEmit.subscribe((asks) => asked.push(asks));
    // Sets the inputs, draws, taps the button once and returns the text. Inputs from earlier calls
    // stay set, so the call with `format` still shows the date from the call before it.
    const show = (inputs: Record<string, unknown>) => {
      for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
      fixture.detectChanges();
      field.querySelector('button')!.click();
      return field.textContent.trim();
    };
    expect(show({ datePlaceholder: '出差日期' })).toBe('出差日期');
    expect(show({ date: new Date('2024-03-01T09:05:00+08:00') })).toBe('2024-03-01');
    expect(show({ format: 'MM月dd号 HH:mm' })).toBe('03月01号 09:05');
    // Each of the three calls above tapped once.
    expect(asked).toEqual([true, true, true]);
    show({ readonly: true });
    // The fourth tap, on the read-only field, added nothing.
    expect(asked).toHaveLength(3);
  });

  // The providers must be replaced before the component is created, because it gets its pickers by
  // injection.
  function openCalendar(native: object, web: object) {
    TestBed.overrideProvider(NativeDatePicker, { useValue: native });
    TestBed.overrideProvider(DatePicker, { useValue: web });
    const fixture = TestBed.createComponent(CalendarComponent);
    const emitted: unknown[] = [];
    fixture.componentInstance.dateEmit.subscribe((date) => emitted.push(date));
    // This text has no offset and counts as 08:00 in +08:00, as the phone's picker test below
    // expects.
    fixture.componentRef.setInput('date', '2024-03-01T08:00:00');
    fixture.componentRef.setInput('max', '2024-06-02T00:00:00+08:00');
    return {
      emitted,
      // The first drawing applies the inputs, and the second shows the date that the picker
      // returned.
      async tap() {
        fixture.detectChanges();
        fixture.nativeElement.querySelector('button').click();
        await fixture.whenStable();
        fixture.detectChanges();
        return fixture.nativeElement.textContent.trim();
      },
    };
  }

  it('emit the time from the web picker in their time zone', async () => {
    const chosen = new Date('2024-03-03T09:30:00+08:00');
    const { emitted, tap } = openCalendar({ available: false }, { pick: async () => chosen });
    expect(await tap()).toBe('03-03 09:30');
    // Formatting with an explicit zone makes the expected text independent of the time zone of the
    // computer that runs the test.
    expect(emitted).toEqual([formatDate(chosen, 'YYYY-MM-DDTHH:mm:ssZ', 'Asia/Shanghai')]);
    // The "Z" for UTC is ignored: the text means the app's time zone.
    const { componentInstance: calendar } = TestBed.createComponent(CalendarComponent);
    expect(calendar.convertDateToTimezone('2024-03-03T09:30:00Z')).toBe(emitted[0]);
  });

  it("use the phone's own picker if there is one", async () => {
    const chosen = new Date('2024-03-03T01:30:00Z');
    // The second tap gets no date, so it must not emit anything.
    const pick = vi.fn().mockResolvedValueOnce(chosen).mockResolvedValueOnce(undefined);
    // The web picker is an empty object here, so a call to its `pick` would throw.
    const { emitted, tap } = openCalendar({ available: true, pick }, {});
    await tap();
    await tap();
    expect(emitted).toEqual([chosen]);
    // `nativeBound` takes 8 hours off `max`: midnight on 2 June in +08:00 is 16:00 UTC on 1 June,
    // which becomes 08:00 UTC. The second call starts from the date chosen by the first, although
    // the page never passed it back.
    expect(pick.mock.calls).toEqual([
      [
        {
          date: new Date('2024-03-01T08:00:00+08:00'),
          mode: 'datetime',
          min: undefined,
          max: '2024-06-01T08:00:00.000Z',
        },
      ],
      [expect.objectContaining({ date: chosen })],
    ]);
  });
});
