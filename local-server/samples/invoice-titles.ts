/*
 * Builds the invoice titles of two companies, with branches of one of them in the first seven
 * domestic cities. Numbers, ages and bank details follow from the position in `names`, so
 * reordering the list changes them.
 */
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { invoiceTitles } from '../tables/invoice-titles';
import { domesticCities } from '../world/cities';
import { hemu, yunling } from './people';

/** The two companies, and some branches of the larger company. */
const names: [company: string, city: string, name: string][] = [
  [yunling, '杭州', yunling],
  ...domesticCities.slice(0, 7).map(({ name }): [string, string, string] => [yunling, name, `${yunling}${name}分公司`]),
  [hemu, '上海', hemu],
];

/**
 * The id depends on the name alone, so names must be unique. Positions 3 and 7 get no address or
 * bank details, because spreading `false` adds nothing.
 */
export const invoiceTitleSamples = samplesOf(invoiceTitles, () =>
  names.map(([company, city, name], at) => ({
    id: sampleId('invoiceTitle', name),
    createdAt: daysAgo(700 - at * 20),
    companyId: sampleId('company', company),
    name,
    dutyNumber: `91330106MA2C${String(4170 + at * 37)}${'XQ'[at % 2]}K`,
    // Some branches only give their name and number.
    ...(at % 4 !== 3 && {
      address: `${city}市高新区创新路 ${18 + at * 4} 号`,
      tel: `05718826${String(1000 + at * 13)}`,
      bankName: `${city}银行高新支行`,
      bankAccount: `33050161${String(6200000 + at * 7919).padStart(11, '0')}`,
    }),
  })),
);
