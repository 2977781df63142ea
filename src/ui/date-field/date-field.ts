// Nothing in the app uses this yet.
import { Directive, type OnInit, type WritableSignal, inject, input, output } from '@angular/core';
import { DatePicker } from '@app/navigation';
import { NativeDatePicker } from '@app/platform/native-date-picker';
import { HOME_ZONE, type Time, date, formatDate, inZone, now } from '@shared/dates';
import { localDate } from '../calendar-input.component';

/** A tap opens the phone's own picker if there is one. */
@Directive()
export abstract class DateField implements OnInit {
  /** A `model` input. Subclasses set the default value. */
  abstract readonly date: WritableSignal<Time>;
  /** A pattern for `dates.ts`, such as "DD" for the day. `mobileFormat` is for the phone's picker, which needs "dd". */
  readonly displayFormat = input('MM-DD HH:mm');
  readonly mobileFormat = input('MM-dd HH:mm');
  /** The parts of the date that the user can choose, if they differ from the displayed parts. */
  readonly pickerFormat = input<string>();
  readonly doneText = input('确定');
  readonly cancelText = input('取消');
  readonly readonly = input(false);
  /** The mode of the phone's picker: "date", "time" or "datetime". */
  readonly mobileMode = input('datetime');
  readonly min = input<Time>();
  readonly max = input<Time>();
  readonly placeholder = input<string>();
  readonly timezone = input(HOME_ZONE);
  /** Emits a text in the time zone `timezone`, or the `Date` from the phone's picker. */
  readonly dateEmit = output<string | Date>();

  private readonly phonePicker = inject(NativeDatePicker);
  private readonly picker = inject(DatePicker);
  private native = false;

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

  /** Reads the text in the app's time zone, even if it ends with "Z" for UTC. */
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
