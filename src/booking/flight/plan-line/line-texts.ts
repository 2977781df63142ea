/*
 * Builds the short texts of a flight line from whatever data is known, leaving out the rest.
 */
import { type PlaneLine } from '../../core/plane-line';
import { sizeOf } from '../plane-records';

export function airportText(name: string | null | undefined, terminal: string | null | undefined): string {
  const airport = name && name.length > 6 ? `${name.slice(0, 6)}...` : name;
  // The terminal "--" turns into false here, and the filter drops it like an empty name.
  return [airport, terminal !== '--' && terminal].filter(Boolean).join(' ');
}

export function factsText(detail: PlaneLine['flightDetail']): string {
  const { cabinName, cabinCode, aircraft, hasBreakfast } = detail ?? {};
  // Without a cabin code, the cabin name is left out too.
  return [
    cabinCode && `${cabinName ?? ''}/${cabinCode}`,
    aircraft?.code && `I ${aircraft.code}`,
    sizeOf(aircraft),
    hasBreakfast && 'I有餐食',
  ]
    .filter(Boolean)
    .join(' ');
}
