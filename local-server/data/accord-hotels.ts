import { table } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { hemu, yunling } from './people';
import { domesticCities } from './trips/cities';

/** What a company has agreed to pay for a hotel night in a city, in yuan. */
export interface AccordHotel {
  companyId: string;
  cityName: string;
  cityCode: string;
  accordPrice: number;
}

export const accordHotels = table<AccordHotel>('AccordHotel', () =>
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
