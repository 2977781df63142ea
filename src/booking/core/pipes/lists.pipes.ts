/*
 * Pipes that filter or sort a list for a template and return a new array.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import { date } from '@shared/dates';
import { type NightPrice } from '../prices';

@Pipe({ name: 'callback' })
export class CallbackPipe implements PipeTransform {
  /**
   * Being pure, the pipe reruns only when the list or `test` is a different object.
   */
  transform<T>(list: readonly T[] | null | undefined, test: (entry: T) => unknown): T[] {
    return list?.filter((entry) => test(entry)) ?? [];
  }
}

/** The nights of a stay, the earliest first. */
@Pipe({ name: 'hotelPriceList' })
export class HotelPriceListPipe implements PipeTransform {
  transform<Night extends NightPrice>(nights: readonly Night[] | null | undefined): Night[] {
    // Sorts a copy, because `sort` would reorder the caller's array.
    return [...(nights ?? [])].sort((a, b) => date(a.checkInDate).diff(date(b.checkInDate)));
  }
}
