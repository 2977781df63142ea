/*
 * Holds what the hotel routes share for their replies: the nights of a stay or a refusal, prices
 * in yuan, and the photos of a hotel.
 */
import { refusal } from '../../rules/orders/book';
import { type Town } from '../../world/hotels/areas';
import { type Hotel } from '../../world/hotels/hotels';
import { addressOf, sceneNames } from '../../world/hotels/pictures';
import { type Nights, nightsBetween } from '../../world/hotels/rooms';

export function nightsOf(checkIn: unknown, checkOut: unknown, town?: Town): Nights {
  const nights = nightsBetween(checkIn, checkOut, town);
  if (!nights) throw refusal('入住或离店日期有误');
  return nights;
}

export const money = (value: number) => ({ value, currency: 'CNY' });

/** The first picture differs from hotel to hotel. */
export function photosOf(hotel: Hotel) {
  // The seed fixes the result, so list and details agree. Seed 29 gives no photos; seed 30 leaves
  // out "house" and, with five scenes left, starts at index 8 % 5 = 3.
  if (hotel.seed % 29 === 0) return [];
  const scenes = sceneNames.filter((scene) => scene !== (hotel.seed % 7 < 4 ? 'house' : 'tower'));
  const first = (hotel.seed % 11) % scenes.length;
  return [...scenes.slice(first), ...scenes.slice(0, first)].map((scene, at) => {
    const url = addressOf(scene, hotel);
    return { url, thumbnailUrl: url, default: at === 0 };
  });
}
