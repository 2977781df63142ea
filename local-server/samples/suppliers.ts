/*
 * Makes two kinds of public suppliers, which have a logo and no company, and a third kind that
 * belongs to one company and has no logo. The logos are drawn in a separate step that reads the
 * suppliers back from the database, so the records have to be stored before it.
 */
import { ESupplierType } from '@models/company/company.enums';
import { type Database, samplesOf } from '../core/database';
import { sampleId } from '../core/samples';
import { keepDrawing } from '../rules/files';
import { suppliers } from '../tables/suppliers';
import { domesticCities } from '../world/cities';
import { yunling } from './people';

const { COMPANY_CUSTOM, SYSTEM_CAN_IMPORT, SYSTEM_CAN_NOT_IMPORT } = ESupplierType;

/**
 * One supplier for each domestic city makes the custom list long. Names have to differ across all
 * kinds, because the ids are made from them.
 */
const kinds: [ESupplierType, names: string[]][] = [
  [SYSTEM_CAN_IMPORT, ['携程商旅', '飞鸿商旅']],
  [SYSTEM_CAN_NOT_IMPORT, ['云途票务', '安住酒店', '美亚商旅']],
  [COMPANY_CUSTOM, ['西湖差旅服务社', '钱江会务', ...domesticCities.map(({ name }) => `${name}高新会务`)]],
];

/**
 * `at` starts again at 0 for each kind, so the type is part of the links and keys to keep them
 * apart.
 */
export const supplierSamples = samplesOf(
  suppliers,
  () =>
    kinds.flatMap(([type, names]) =>
      names.map((name, at) => ({
        id: sampleId('supplier', name),
        type,
        name,
        companyId: type === COMPANY_CUSTOM ? sampleId('company', yunling) : null,
        isInUse: true,
        trafficBookLink: `https://supplier${type}${at}.example/tickets`,
        hotelBookLink: `https://supplier${type}${at}.example/hotels`,
        supplierKey: `supplier-${type}${at}`,
        ...(type !== COMPANY_CUSTOM && { logo: sampleId('logo', name) }),
      })),
    ),
  drawLogos,
);

/** The app shows public suppliers only by their logos, so each logo contains the supplier's name. */
function drawLogos(db: Database): void {
  const inks = ['#2a5bb8', '#14805c', '#a35b00'];
  // Having no company is what marks a supplier as public, and those all got a logo id above, so
  // `logo!` holds. The fourth supplier takes the first ink again, as 3 % 3 = 0.
  for (const [at, { name, logo }] of db
    .table(suppliers)
    .find({ where: { companyId: null } })
    .entries()) {
    const drawing = `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="40">
  <rect width="120" height="40" rx="8" fill="${inks[at % inks.length]}" />
  <text x="60" y="27" fill="#fff" font-family="system-ui, sans-serif" font-size="20" font-weight="600" text-anchor="middle">${name}</text>
</svg>`;
    keepDrawing(db, logo!, drawing);
  }
}
