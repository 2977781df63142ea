import { Pipe, type PipeTransform } from '@angular/core';
import { movePoint } from '@shared/decimal';
import { toFen } from '@shared/money';

type Amount = number | string | null | undefined;

/** To the nearest number with so many decimals, a half going away from zero. */
function rounded(value: number, decimals: number): string {
  const digits = Math.round(movePoint(Math.abs(value), decimals));
  return (Math.sign(value) * movePoint(digits, -decimals) + 0).toFixed(decimals);
}

/** An amount in yuan: whole, or with both decimals. */
@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  transform(amount: Amount): number | string {
    if (!amount) return 0;
    const fen = toFen(amount);
    if (Number.isNaN(fen)) return amount;
    return fen % 100 ? (fen / 100).toFixed(2) : fen / 100;
  }
}

/** An amount without needless zeros, however the server writes it: 399 for 399 and for "399.00". Nothing for none. */
@Pipe({ name: 'amount' })
export class AmountPipe implements PipeTransform {
  transform(amount: Amount): number | string {
    const text = String(amount ?? '');
    return text && !Number.isNaN(Number(text)) ? Number(text) : text;
  }
}

/** A budget with at most one decimal; -1 stands for none. */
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

/** A large balance in units of ten thousand, cut after its first decimal. Knows the unit "money". */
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

/** The largest whole number that is not above the value. */
@Pipe({ name: 'toInteger' })
export class ToIntegerPipe implements PipeTransform {
  transform(amount: Amount): number | string {
    const value = Math.floor(Number(amount ?? 0));
    return Number.isNaN(value) ? String(amount) : value;
  }
}

/** Metres, from half a kilometre on as kilometres. */
@Pipe({ name: 'distance' })
export class DistancePipe implements PipeTransform {
  transform(metres: Amount): string {
    if (!metres || Number.isNaN(Number(metres))) return '';
    return Number(metres) < 500 ? `${metres}米` : `${rounded(movePoint(Number(metres), -3), 2)}公里`;
  }
}
