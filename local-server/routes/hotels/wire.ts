import { type Hotel } from '../../data/hotels/hotels';
import { addressOf, sceneNames } from '../../data/hotels/pictures';
import { nightsBetween, type Nights } from '../../data/hotels/rooms';
import { refusal } from '../../data/orders/book';

/*
 * What the requests and replies about hotels have in common.
 */

export function nightsOf(checkIn: unknown, checkOut: unknown): Nights {
  const nights = nightsBetween(checkIn, checkOut);
  if (!nights) throw refusal('入住或离店日期有误');
  return nights;
}

export const money = (value: number) => ({ value, currency: 'CNY' });

/** Each hotel shows another scene first, and a few have no photos. */
export function photosOf(hotel: Hotel) {
  if (hotel.seed % 29 === 0) return [];
  const scenes = sceneNames.filter((scene) => scene !== (hotel.seed % 7 < 4 ? 'house' : 'tower'));
  const first = (hotel.seed % 11) % scenes.length;
  return [...scenes.slice(first), ...scenes.slice(0, first)].map((scene, at) => {
    const url = addressOf(scene, hotel);
    return { url, thumbnailUrl: url, default: at === 0 };
  });
}
