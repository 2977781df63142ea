import { type Spot } from '../../maps/terrain';
import { metresBetween } from '../../maps/ways';
import { type Area, whereabouts } from './areas';
import { type Hotel, hotelsOf } from './hotels';
import { bedsOf } from './rooms';

/** Filters that are undefined, null, 0 or empty are ignored. */
export interface HotelConditions {
  placeId?: string | number;
  /** Words of the name, or their initials in pinyin: "yq" finds 云栖. */
  hotelName?: string;
  hotelBrand?: string[];
  bedType?: string[];
  star?: number | null;
  /** The lowest rating. */
  rating?: number | null;
  /** The largest distance in metres from the landmark or, without a landmark, from the city's centre. */
  distance?: number | null;
  locationLatitude?: number | null;
  locationLongitude?: number | null;
}

export interface HotelOrder {
  sortField?: string;
  sortLogic?: string;
}

/** In the results, `distance` is in metres from the landmark, or 0 without a landmark. */
export function findHotels(conditions: HotelConditions, { sortField, sortLogic }: HotelOrder = {}) {
  const { town, area } = whereabouts(String(conditions.placeId));
  if (!town) return [];
  const { hotelName, hotelBrand, bedType, star, rating, distance } = conditions;
  const landmark = landmarkOf(conditions);
  const away = (hotel: Hotel) => metresBetween(landmark ?? town.spot, hotel.spot);
  const words = String(hotelName ?? '')
    .toLowerCase()
    .split(/\s+/);

  const found = hotelsOf(town).filter(
    (hotel) =>
      (!area || liesIn(area, hotel)) &&
      words.every((word) => hotel.name.toLowerCase().includes(word) || hasInitials(hotel.name, word)) &&
      hasAny([hotel.brand], hotelBrand) &&
      hasAny(bedsOf(hotel), bedType) &&
      (!star || hotel.star === star) &&
      (!rating || hotel.rating >= rating) &&
      (!distance || away(hotel) <= distance),
  );

  const measure = (hotel: Hotel) =>
    sortField === 'location' ? away(hotel) : sortField === 'rating' || sortField === 'star' ? hotel[sortField] : 0;
  return found
    .sort((a, b) => (measure(a) - measure(b)) * (sortLogic === 'desc' ? -1 : 1))
    .map((hotel) => ({ hotel, distance: landmark ? away(hotel) : 0 }));
}

const byPinyin = new Intl.Collator('zh');

/** For each letter, the first character in pinyin order whose pinyin begins with it. */
const [letters, firstCharacters] = ['abcdefghjklmnopqrstwxyz', [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他屲夕丫帀']];

function hasInitials(name: string, word: string): boolean {
  const initialOf = (character: string) =>
    letters[firstCharacters.filter((first) => byPinyin.compare(first, character) <= 0).length - 1] ?? character;
  return /^[a-z]+$/.test(word) && name.replace(/\p{Script=Han}/gu, initialOf).includes(word);
}

function landmarkOf({ locationLatitude, locationLongitude }: HotelConditions): Spot | undefined {
  const [lat, lng] = [Number(locationLatitude), Number(locationLongitude)];
  return lat && lng ? { lat, lng } : undefined;
}

function liesIn(area: Area, hotel: Hotel): boolean {
  if (area.kind === 'district' || area.kind === 'zone') return hotel[area.kind] === area;
  return metresBetween(area.spot, hotel.spot) <= 2600;
}

const hasAny = (own: string[], wanted: unknown) =>
  !Array.isArray(wanted) || !wanted.length || own.some((each) => wanted.includes(each));
