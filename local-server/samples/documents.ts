/*
 * Builds identity cards and passports for staff, and identity cards for some linkmen. `cardOf`
 * derives a birthday and a number with a valid check digit from an index, and `passportOf` copies
 * the card and replaces what differs. The linkmen come from the records of `linkmanSamples`, so
 * the documents use the ids stored there.
 */
import { ECertificateType } from '@models/staff/staff.enums';
import { samplesOf, type Stored } from '../core/database';
import { chinaTime, daysAgo, sampleId } from '../core/samples';
import { type IdentityInfo, identityInfos } from '../tables/documents';
import { linkmanSamples } from './linkmen';
import { people, sampleLogins } from './people';

type Sample = IdentityInfo & Partial<Stored>;

/** A third of the people, except those in `sampleLogins`, has no document. */
export const identityInfoSamples = samplesOf(identityInfos, () => [
  ...people.flatMap(({ name, pinyin, isFemale, mobile, company }) => {
    // Searching by name gives a person listed under two companies the same index twice, so both
    // cards have the same birthday and number.
    const at = people.findIndex((person) => person.name === name);
    if (at % 3 === 2 && !sampleLogins.some((login) => login.name === name)) return [];
    const card = cardOf(sampleId('staff', company, name), name, mobile, isFemale, at);
    return at % 4 === 0 || name === '林晓舟' ? [card, passportOf(card, pinyin, at)] : [card];
  }),
  ...linkmanSamples
    .records()
    .flatMap(({ id, name, mobile, sex }, at) => (at % 2 ? [] : [cardOf(id!, name, mobile, sex === 2, 200 + at)])),
]);

function cardOf(staffId: string, fullName: string, mobile: string | undefined, isFemale: boolean, at: number): Sample {
  // Days stop at 28, so the date exists in every month. For `at` 200 this gives 1983-09-05.
  const someDay = new Date(Date.UTC(1975 + (at % 24), at % 12, 1 + (at % 28))).toISOString().slice(0, 10);
  // The sample orders contain 林晓舟's document number, which includes her birthday, so the birthday is fixed.
  const born = fullName === '林晓舟' ? '1992-03-15' : someDay;
  // Six, eight and three digits make the 17 that the weights below expect.
  const digits = `330106${born.replaceAll('-', '')}00${isFemale ? 2 : 1}`;
  // The check digit weights each place by a power of two modulo 11. For 33010619920315002 the sum
  // is 214, the remainder is 5, and the character at that index is 7.
  const sum = [...digits].reduce((sum, digit, place) => sum + Number(digit) * (2 ** (17 - place) % 11), 0);
  return {
    id: sampleId('identityInfo', staffId, 'ID'),
    createdAt: daysAgo(20),
    ...{ staffId, fullName, mobile, certificateType: ECertificateType.ID },
    idNo: digits + '10X98765432'[sum % 11],
    birthday: new Date(`${born}T00:00:00+08:00`),
  };
}

function passportOf(card: Sample, pinyin: string, at: number): Sample {
  // The first word is the surname and the rest are joined: "li na na" becomes LI and NANA.
  const [lastName, ...given] = pinyin.toUpperCase().split(' ');
  return {
    ...card,
    id: sampleId('identityInfo', card.staffId, 'PASSPORT'),
    createdAt: daysAgo(90),
    certificateType: ECertificateType.PASSPORT,
    idNo: `E${20_000_000 + at * 1379}`,
    ...{ lastName, firstName: given.join(''), expiryDate: chinaTime(1500) },
  };
}
