import { Pipe, type PipeTransform } from '@angular/core';

/** Shows a hotel's stars as a Chinese numeral. */
@Pipe({ name: 'numberConversion' })
export class NumberConversionPipe implements PipeTransform {
  transform(stars: number | string | null | undefined): string {
    return '一二三四五六'[Number(stars) - 1] ?? '';
  }
}
