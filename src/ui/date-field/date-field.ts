// Nothing in the app uses this yet.
import { Directive, type OnInit, type WritableSignal, inject, input, output } from '@angular/core';
import { DatePicker } from '@app/navigation';
import { NativeDatePicker } from '@app/platform/native-date-picker';
import { HOME_ZONE, type Time, date, formatDate, inZone, now } from '@shared/dates';
import { localDate } from '../calendar-input.component';

/**
 * A date and time that the user changes by tapping it, with the phone's own picker where there is one. It
 * reports the choice on the clock of a fixed zone.
 */
@Directive()
export abstract class DateField implements OnInit {
  /** A `model`, with the value that it has when the page gives none. */
  abstract readonly date: WritableSignal<Time>;
  /** How the date is written: in the letters of `dates.ts`, and for the phone's picker in those of CLDR. */
  readonly displayFormat = input('MM-DD HH:mm');
  readonly mobileFormat = input('MM-dd HH:mm');
  /** What can be chosen, where that is not what is shown. */
  readonly pickerFormat = input<string>();
  readonly doneText = input('确定');
  readonly cancelText = input('取消');
  readonly readonly = input(false);
  /** What the phone's picker asks for: "date", "time" or "datetime". */
  readonly mobileMode = input('datetime');
  readonly min = input<Time>();
  readonly max = input<Time>();
  readonly placeholder = input<string>();
  readonly timezone = input(HOME_ZONE);
  /** The choice as text on the zone's clock, or the date that the phone's picker gave. */
  readonly dateEmit = output<string | Date>();

  private readonly phonePicker = inject(NativeDatePicker);
  private readonly picker = inject(DatePicker);
  private native = false;

  /** The form in which the phone's picker gets `min` or `max`. */
  protected abstract nativeBound(time: Time): string | undefined;

  ngOnInit(): void {
    this.judgeUserAgent();
  }

  judgeUserAgent(): void {
    this.native = this.phonePicker.available;
  }

  protected get text(): string {
    return this.native ? localDate(this.date(), this.mobileFormat()) : formatDate(this.date(), this.displayFormat());
  }

  protected open(event: Event): void {
    event.stopPropagation();
    void (this.native ? this.showDatePicker() : this.showWheel());
  }

  async showDatePicker(): Promise<void> {
    if (this.readonly()) return;
    try {
      const picked = await this.phonePicker.pick({
        date: this.start.toDate(),
        mode: this.mobileMode(),
        min: this.nativeBound(this.min()),
        max: this.nativeBound(this.max()),
      });
      if (!picked) return;
      this.date.set(inZone(picked, this.timezone()).format());
      this.dateEmit.emit(picked);
    } catch (error) {
      console.error(error);
    }
  }

  changeDate(text: string): void {
    this.dateEmit.emit(this.convertDateToTimezone(text, this.timezone()));
  }

  /** Takes the clock time of the text as the app's, also when it is marked as UTC. */
  convertDateToTimezone(text: string, zone = HOME_ZONE): string {
    return inZone(text.replace('T', ' ').replace('Z', ''), zone).format();
  }

  private async showWheel(): Promise<void> {
    const picked = await this.picker.pick({
      date: this.start,
      min: this.min(),
      max: this.max(),
      time: /[Hhm]/.test(this.pickerFormat() ?? this.displayFormat()),
      look: 'wheel',
      doneText: this.doneText(),
      cancelText: this.cancelText(),
    });
    if (!picked) return;
    const text = formatDate(picked, 'YYYY-MM-DDTHH:mm:ss');
    this.date.set(text);
    this.changeDate(text);
  }

  private get start() {
    const chosen = date(this.date());
    return chosen.isValid() ? chosen : now();
  }
}
