import { RegionPlaceIds } from '@api/model/enums';
import { placeLines } from './place-lines';

/** Places form a tree whose root has the id "1". */
export interface Place {
  id: string;
  name: string;
  /** The airport's code. Empty without an airport. */
  code: string;
  parentId: string;
  type: EPlaceType;
  isAbroad: boolean;
  timezone: string;
  /** Countries and provinces have no position. */
  latitude?: number;
  longitude?: number;
  /** The letter under which the city list shows the place. */
  letter: string;
  /** The name in pinyin or, outside the Chinese mainland, in English. */
  pinyin: string;
}

export enum EPlaceType {
  COUNTRY,
  PROVINCE,
  CITY,
  COUNTY,
}

const { domestic, specialDistrict, abroad } = RegionPlaceIds;

interface Entry extends Place {
  /** The first letters of the syllables. */
  initials: string;
}

const entries: Entry[] = [];
/** While the lines are read: the parents of the current line, by depth. */
const above: Entry[] = [];

for (const line of placeLines) {
  const depth = line.search(/\S/);
  const [id, name, latin, ...rest] = line.trim().split(' ');
  const [latitude, longitude] = rest.map(Number).filter(Number.isFinite);
  const parent = above[depth - 1] as Entry | undefined;
  const isAbroad = parent ? parent.isAbroad || specialDistrict.includes(id) : id !== domestic;
  const entry: Entry = {
    id,
    name,
    code: rest.find((part) => /^[A-Z]{3}$/.test(part)) ?? '',
    parentId: parent?.id ?? abroad,
    type: isAbroad && latitude !== undefined ? EPlaceType.CITY : depth,
    isAbroad,
    timezone: rest.find((part) => part.includes('/')) ?? parent!.timezone,
    latitude,
    longitude,
    letter: latin[0].toUpperCase(),
    pinyin: latin.replaceAll("'", isAbroad ? ' ' : ''),
    initials: latin.replace(/(\w)\w*'?/g, '$1').toLowerCase(),
  };
  above[depth] = entry;
  entries.push(entry);
}

const byId = new Map(entries.map((entry) => [entry.id, entry]));
const destinations = entries.filter(({ latitude }) => latitude !== undefined);

function shown({ initials: _, ...place }: Entry): Place {
  return place;
}

export function placeOf(id: string): Place | undefined {
  const entry = byId.get(id);
  return entry && shown(entry);
}

/** The smallest comes first. With a `type`, only places of this type or a larger one. */
export function placesAbove(id: string, type = EPlaceType.COUNTY): Place[] {
  const parent = byId.get(byId.get(id)?.parentId ?? '');
  if (!parent) return [];
  return [...(parent.type <= type ? [shown(parent)] : []), ...placesAbove(parent.id, type)];
}

/** The best match comes first. */
export function searchPlaces(text: string): Place[] {
  const wanted = text.replace(/[\s']/g, '').toLowerCase();
  const rank = ({ name, pinyin, initials }: Entry) =>
    [
      name === wanted,
      name.startsWith(wanted),
      initials === wanted,
      pinyin.replaceAll(' ', '').toLowerCase().startsWith(wanted),
      initials.startsWith(wanted),
      name.includes(wanted),
    ].indexOf(true);
  return destinations
    .filter((entry) => rank(entry) >= 0)
    .sort((a, b) => rank(a) - rank(b))
    .slice(0, 30)
    .map(shown);
}

export function placesUnder(letter: string, isAbroad: boolean): Place[] {
  return destinations
    .filter((place) => place.letter === letter && place.isAbroad === isAbroad)
    .sort((a, b) => a.pinyin.localeCompare(b.pinyin, 'en'))
    .map(shown);
}
