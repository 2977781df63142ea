import { Pipe, type PipeTransform } from '@angular/core';

/** Shows a hotel's stars, from 1 to 6, as a Chinese numeral. Empty for other values. */
@Pipe({ name: 'numberConversion' })
export class NumberConversionPipe implements PipeTransform {
  transform(stars: number | string | null | undefined): string {
    return '一二三四五六'[Number(stars) - 1] ?? '';
  }
}
