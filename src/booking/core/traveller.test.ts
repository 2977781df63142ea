import { type BookingTraveller, type TravellerSource, currentDocument, travellersOf } from './traveller';

const passport = { staffId: 'a', certificateType: 2, idNo: 'E1', fullName: '甲', mobile: '131' };
const stored: Record<string, BookingTraveller> = {
  a: { lastCheckType: 2, CertificatesObj: { 2: passport } },
  b: { lastCheckType: 1, CertificatesObj: {} },
};
const source: TravellerSource = {
  getTraveller: async (id) => stored[id] ?? { lastCheckType: 1 },
  getUserInfo: async ([id]) => (id === 'b' ? [{ id, name: '乙', mobile: '132' }] : []),
};

it('gives somebody without a document an empty identity card, and never leaves anybody out', async () => {
  expect((await travellersOf(['b', 'a'], source)).map(currentDocument)).toEqual([
    { staffId: 'b', certificateType: 1, idNo: '', fullName: '乙', mobile: '132' },
    passport,
  ]);
  await expect(travellersOf(['a', 'unknown'], source)).rejects.toThrow('未找到出差人信息');
});
