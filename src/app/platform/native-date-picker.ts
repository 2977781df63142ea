// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { type Time, date as momentOf } from '@shared/dates';
import { shell } from './globals';
import { PhoneShell } from './phone-shell';

interface DatePick {
  date: Date;
  mode: string;
  min?: Date | string;
  max?: Date | string;
}

/** The phone's own wheel for dates and times, in Chinese and with a 24-hour clock. */
@Injectable({ providedIn: 'root' })
export class NativeDatePicker {
  private readonly phone = inject(PhoneShell);

  /** Also true before the shell is ready, because the app doesn't know yet whether the plugin exists. */
  get available(): boolean {
    return this.phone.present && (!shell.plugins || !!shell.plugins.datePicker);
  }

  /** Resolves with undefined if the user chooses nothing. */
  async pick({ date, mode, min, max }: DatePick): Promise<Date | undefined> {
    const bounds = { ...(min && { minDate: bound(min) }), ...(max && { maxDate: bound(max) }) };
    const [ok, cancel] = ['确定', '取消'];
    const options = {
      date: onPhone(date),
      mode,
      ...(this.phone.os === 'Android' || this.phone.os === 'iOS' ? bounds : {}),
      locale: 'zh_cn',
      is24Hour: true,
      // The light theme of the device.
      androidTheme: 5,
      okText: ok,
      cancelText: cancel,
      doneButtonLabel: ok,
      cancelButtonLabel: cancel,
    };
    const picked = await new Promise<Date | undefined>((resolve, reject) => {
      if (!shell.plugins?.datePicker) throw new Error('No date picker on this phone');
      shell.plugins.datePicker.show(options, resolve, reject);
    });
    return picked && fromPhone(picked);
  }
}

/**
 * The plugin uses the phone's time zone, which may differ from the app's. So convert a time to the moment at which the
 * phone's clock shows the same digits.
 */
function onPhone(time: Time): Date {
  const moment = momentOf(time);
  return new Date(
    moment.year(),
    moment.month(),
    moment.date(),
    moment.hour(),
    moment.minute(),
    moment.second(),
    moment.millisecond(),
  );
}

function fromPhone(picked: Date): Date {
  const [month, day, hour, minute, second] = [
    picked.getMonth() + 1,
    picked.getDate(),
    picked.getHours(),
    picked.getMinutes(),
    picked.getSeconds(),
  ].map((part) => String(part).padStart(2, '0'));
  return momentOf(`${picked.getFullYear()}-${month}-${day}T${hour}:${minute}:${second}`).toDate();
}

const bound = (time: Date | string) => (typeof time === 'string' ? onPhone(time).toISOString() : onPhone(time));
