import { Pipe, type PipeTransform } from '@angular/core';
import { movePoint } from '@shared/decimal';
import { toFen } from '@shared/money';

type Amount = number | string | null | undefined;

/** Rounds halves away from zero. */
function rounded(value: number, decimals: number): string {
  const digits = Math.round(movePoint(Math.abs(value), decimals));
  return (Math.sign(value) * movePoint(digits, -decimals) + 0).toFixed(decimals);
}

/** Formats an amount in yuan, with two decimals or none. */
@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  transform(amount: Amount): number | string {
    if (!amount) return 0;
    const fen = toFen(amount);
    if (Number.isNaN(fen)) return amount;
    return fen % 100 ? (fen / 100).toFixed(2) : fen / 100;
  }
}

/** Removes trailing zeros: both 399 and "399.00" become 399. */
@Pipe({ name: 'amount' })
export class AmountPipe implements PipeTransform {
  transform(amount: Amount): number | string {
    const text = String(amount ?? '');
    return text && !Number.isNaN(Number(text)) ? Number(text) : text;
  }
}

/** Formats a budget with at most one decimal. -1 means that there is no budget. */
@Pipe({ name: 'currencyInt' })
export class CurrencyIntPipe implements PipeTransform {
  transform(budget: Amount): number | string {
    if (Number(budget) === -1) return '暂无预算';
    const text = String(budget ?? '').replace(/\s/g, '');
    if (typeof budget !== 'number' && !/^\d+(\.\d+)?$/.test(text)) return text;
    const value = Number(text);
    return Number.isInteger(value) ? value : rounded(value, 1);
  }
}

/** Formats a large amount in units of ten thousand, such as 1.2万+, rounded down. `unit` must be "money". */
@Pipe({ name: 'transformUnit' })
export class TransformUnitPipe implements PipeTransform {
  transform(amount: Amount, unit?: string): string {
    if (unit !== 'money' || amount === null || amount === undefined) return '';
    const value = Number(amount);
    if (Number.isNaN(value)) return String(amount);
    if (value < 10_000) return rounded(value, 0);
    return value % 10_000 ? `${(Math.floor(value / 1000) / 10).toFixed(1)}万+` : `${value / 10_000}万+`;
  }
}

@Pipe({ name: 'toInteger' })
export class ToIntegerPipe implements PipeTransform {
  transform(amount: Amount): number | string {
    const value = Math.floor(Number(amount ?? 0));
    return Number.isNaN(value) ? String(amount) : value;
  }
}

@Pipe({ name: 'distance' })
export class DistancePipe implements PipeTransform {
  transform(metres: Amount): string {
    if (!metres || Number.isNaN(Number(metres))) return '';
    return Number(metres) < 500 ? `${metres}米` : `${rounded(movePoint(Number(metres), -3), 2)}公里`;
  }
}
