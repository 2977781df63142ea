import { table } from '../core/database';

/** The price that a company has agreed with hotels in a city, in yuan a night. */
export interface AccordHotel {
  companyId: string;
  cityName: string;
  cityCode: string;
  accordPrice: number;
}

export const accordHotels = table<AccordHotel>('AccordHotel', { module: 'accordHotel' });
