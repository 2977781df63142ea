/*
 * Checks that travellers come back in the order of the requested ids, each with a document to use.
 */
import { type BookingTraveller, type TravellerSource, currentDocument, travellersOf } from './traveller';

const passport = { staffId: 'a', certificateType: 2, idNo: 'E1', fullName: '甲', mobile: '131' };
const stored: Record<string, BookingTraveller> = {
  a: { lastCheckType: 2, CertificatesObj: { 2: passport } },
  b: { lastCheckType: 1, CertificatesObj: {} },
};
/**
 * The empty mobile number doesn't overwrite the one in the passport, so the result still has 131.
 * Only names and numbers that aren't empty replace those in a document.
 */
const staff = [
  { id: 'a', name: '甲', mobile: '' },
  { id: 'b', name: '乙', mobile: '132' },
];
const source: TravellerSource = {
  getTraveller: async (id) => stored[id],
  getUserInfo: async (ids) => staff.filter(({ id }) => ids.includes(id)),
};

it('gives a person without a document an empty identity card, and rejects if none of the travellers exists any more', async () => {
  expect((await travellersOf(['b', 'gone', 'a'], source)).map(currentDocument)).toEqual([
    { staffId: 'b', certificateType: 1, idNo: '', fullName: '乙', mobile: '132' },
    passport,
  ]);
  await expect(travellersOf(['gone'], source)).rejects.toThrow('未找到出差人信息');
});
