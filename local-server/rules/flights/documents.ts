import { RegionPlaceIds } from '@api/model/enums';
import { type Traveller } from '../../tables/orders';
import { airportsNear } from '../../world/flights/airports';
import { type Flight } from '../../world/products';

const { hongkong, macao } = RegionPlaceIds;

/**
 * A message for the user if a document isn't valid at both ends of the flight. Identity cards are only valid on the
 * mainland, travel permits also in Hong Kong and Macau.
 */
export function documentProblem(
  travellers: Traveller[],
  { departureplaceCode, arrivalplaceCode }: Pick<Flight, 'departureplaceCode' | 'arrivalplaceCode'>,
): string | undefined {
  const ends = [departureplaceCode, arrivalplaceCode].map((place) => airportsNear(place)[0].city);
  const outside = ends.filter(({ isAbroad }) => isAbroad);
  const isNear = outside.every(({ id }) => id === hongkong || id === macao);
  const failing: Partial<Record<string, string>> = {
    ...(outside.length && { ID: '身份证' }),
    ...(!isNear && { HKMTP: '港澳通行证' }),
  };
  for (const { name, certType = '' } of travellers) {
    const document = failing[certType];
    const route = ends.map((city) => city.name).join('—');
    if (document)
      return `${name}的${document}不能用于${route}的航班，请点击乘机人，改用护照${isNear ? '或港澳通行证' : ''}`;
  }
  return undefined;
}
