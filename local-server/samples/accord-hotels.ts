/*
 * Builds sample hotel price agreements, one per city, for two companies.
 */
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { accordHotels } from '../tables/accord-hotels';
import { domesticCities } from '../world/cities';
import { hemu, yunling } from './people';

/**
 * The first company gets up to 14 cities, the second 3. A night at 400 becomes 340, or 340.5 for
 * every fifth city.
 */
export const accordHotelSamples = samplesOf(accordHotels, () =>
  [yunling, hemu].flatMap((company, index) =>
    domesticCities.slice(0, index ? 3 : 14).map(({ id, name, night }, at) => ({
      id: sampleId('accordHotel', company, id),
      createdAt: daysAgo(100 + at * 6),
      companyId: sampleId('company', company),
      cityName: name,
      cityCode: id,
      accordPrice: at % 5 === 4 ? night * 0.85 + 0.5 : Math.round(night * 0.85),
    })),
  ),
);
