import { Pipe, type PipeTransform } from '@angular/core';
import { MobileNumPipe } from '@ui/pipes/names.pipes';
import { pickedTimeIn } from './times';

export { CitySplicePipe, IdCardChange, ShortNamePipe } from '@ui/pipes/names.pipes';
export { DistancePipe } from '@ui/pipes/numbers.pipes';
export { DurationTimePipe, WeekdayPipe as WeekDayPipe } from '@ui/pipes/spans.pipes';
export { WordBreakPipe } from '@ui/pipes/word-break.pipe';

type Text = string | null | undefined;

// Nothing in the app uses this yet.
/** Hides the middle of a mobile number. */
@Pipe({ name: 'mobilePipe' })
export class MobilePipe extends MobileNumPipe implements PipeTransform {}

// Nothing in the app uses this yet.
/** Changes only texts of a single letter. */
@Pipe({ name: 'uppercase' })
export class UppercasePipe implements PipeTransform {
  transform(text: Text): Text {
    return text && /^[a-z]$/.test(text) ? text.toUpperCase() : text;
  }
}

// Nothing in the app uses this yet.
/** A mobile number as "138-0000-0002". */
@Pipe({ name: 'phoneFormat' })
export class PhonePipe implements PipeTransform {
  transform(phone: Text): Text {
    return phone && [phone.slice(0, 3), phone.slice(3, 7), phone.slice(7, 11)].join('-');
  }
}

/** Formats a time from the date picker in China's time zone, by default as ISO text. */
@Pipe({ name: 'cfTime' })
export class TimeFormatPipe implements PipeTransform {
  transform(picked: Text, pattern?: string): Text {
    return picked && pickedTimeIn(picked).format(pattern);
  }
}
