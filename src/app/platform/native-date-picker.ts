// Only the workshop uses this.
import { Injectable, inject } from '@angular/core';
import { shell } from './globals';
import { PhoneShell } from './phone-shell';

interface DatePick {
  date: Date;
  mode: string;
  /** Earliest and latest choice. */
  min?: Date | string;
  max?: Date | string;
}

/** The phone's own wheel for dates and times, in Chinese and with a 24-hour clock. */
@Injectable({ providedIn: 'root' })
export class NativeDatePicker {
  private readonly phone = inject(PhoneShell);

  /** Before the shell is ready nobody knows whether the plugin is there; it then counts as there. */
  get available(): boolean {
    return this.phone.present && (!shell.plugins || !!shell.plugins.datePicker);
  }

  /** Resolves with nothing when the user chose nothing. */
  pick({ date, mode, min, max }: DatePick): Promise<Date | undefined> {
    const bounds = { ...(min && { minDate: min }), ...(max && { maxDate: max }) };
    const [ok, cancel] = ['确定', '取消'];
    const options = {
      date,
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
    return new Promise((resolve, reject) => {
      if (!shell.plugins?.datePicker) throw new Error('No date picker on this phone');
      shell.plugins.datePicker.show(options, resolve, reject);
    });
  }
}
