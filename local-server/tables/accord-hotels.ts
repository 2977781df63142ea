import { table } from '../core/database';

/** What a company has agreed to pay for a hotel night in a city, in yuan. */
export interface AccordHotel {
  companyId: string;
  cityName: string;
  cityCode: string;
  accordPrice: number;
}

export const accordHotels = table<AccordHotel>('AccordHotel', { module: 'accordHotel' });
