import { Pipe, type PipeTransform } from '@angular/core';

/** A hotel's stars, from 1 to 6, as a Chinese numeral; empty for anything else. */
@Pipe({ name: 'numberConversion' })
export class NumberConversionPipe implements PipeTransform {
  transform(stars: number | string | null | undefined): string {
    return '一二三四五六'[Number(stars) - 1] ?? '';
  }
}
