import { landmarks } from '../../maps/places';
import { chance, type Spot } from '../../maps/terrain';
import { placeOf } from '../places';

/** A district, business zone, station or airport near which users can search for hotels. */
export interface Area {
  /** The city's id and three more digits. */
  id: string;
  kind: 'district' | 'zone' | 'station' | 'airport';
  name: string;
  spot: Spot;
}

/** A place that has hotels. */
export interface Town {
  id: string;
  name: string;
  spot: Spot;
  /** The time zone of check-in and check-out. */
  timezone: string;
  areas: Area[];
}

/** Name, metres east and metres north of the city's centre. "#" stands for the city's name. */
const layout: Record<Area['kind'], string> = {
  district: '中心区 0 0|东城区 5000 500|西城区 -5000 -500|城南区 500 -5500|高新区 -500 5500',
  zone: '市中心商圈 200 100|金融街 2300 900|会展中心 -3600 2600|大学城 -4800 -4200|科技园 1400 6200',
  station: '#站 -1500 -2600|#东站 6400 -1200|体育中心地铁站 2200 -3300',
  airport: '#机场 15000 9000',
};

const towns = new Map<string, Town>();

/** Undefined for countries, provinces and unknown ids. */
export function townOf(id: string): Town | undefined {
  const { name, code, latitude: lat, longitude: lng, timezone } = placeOf(id) ?? {};
  if (!name || !timezone || lat === undefined || lng === undefined) return undefined;
  const spot = { lat, lng };
  if (!towns.has(id)) towns.set(id, { id, name, spot, timezone, areas: areasOf(id, name, spot, !!code) });
  return towns.get(id);
}

/** `placeId` is the id of a city or of one of its areas. */
export function whereabouts(placeId: string): { town?: Town; area?: Area } {
  if (placeOf(placeId)) return { town: townOf(placeId) };
  const town = townOf(placeId.slice(0, -3));
  const area = town?.areas.find(({ id }) => id === placeId);
  return area ? { town, area } : {};
}

/** Stations and airports in `landmarks` replace the made-up ones of their city. */
function areasOf(cityId: string, city: string, centre: Spot, hasAirport: boolean): Area[] {
  const known = (ending: string) =>
    landmarks
      .filter((place) => place.city === city && place.title.endsWith(ending))
      .map(({ title, point }) => ({ name: title, spot: point }));
  const madeUp = (kind: Area['kind']) =>
    layout[kind].split('|').map((line, at) => {
      const [name, east, north] = line.split(' ');
      const nudge = (axis: number) => (chance(Number(cityId), at, axis) - 0.5) * 800;
      return { name: name.replace('#', city), spot: moved(centre, Number(east) + nudge(0), Number(north) + nudge(1)) };
    });

  const [stations, airports] = [known('站'), known('机场')];
  const places = {
    district: madeUp('district'),
    zone: madeUp('zone'),
    station: [...stations, ...madeUp('station').slice(stations.length ? 2 : 0)],
    airport: airports.length || !hasAirport ? airports : madeUp('airport'),
  };
  return Object.entries(places)
    .flatMap(([kind, all]) => all.map((place) => ({ ...place, kind: kind as Area['kind'] })))
    .map((area, at) => ({ ...area, id: `${cityId}${101 + at}` }));
}

const metresADegree = 111_195;
const narrowing = ({ lat }: Spot) => Math.cos((lat * Math.PI) / 180);

export function moved(from: Spot, east: number, north: number): Spot {
  return { lat: from.lat + north / metresADegree, lng: from.lng + east / metresADegree / narrowing(from) };
}
