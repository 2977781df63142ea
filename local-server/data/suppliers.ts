/*
 * Builds the rows of the Supplier table by pairing each supplier type with its list of names. The
 * type decides the owner: custom suppliers belong to the yunling company, the others have a null
 * companyId. Links and key are made from the type and the position in its list.
 */
import { ESupplierType } from '@models/company/company.enums';
import { table } from '../core/database';
import { sampleId } from '../core/samples';
import { yunling } from './people';
import { domesticCities } from './trips/cities';

/** Somebody who sells travel. */
export interface Supplier {
  type: ESupplierType;
  name: string;
  /** Not set for a public supplier. */
  companyId: string | null;
  isInUse: boolean;
  trafficBookLink?: string;
  hotelBookLink?: string;
  logo?: string;
  supplierKey?: string;
}

const { COMPANY_CUSTOM, SYSTEM_CAN_IMPORT, SYSTEM_CAN_NOT_IMPORT } = ESupplierType;

/**
 * Inserting a name before others shifts their positions, and with them their links and keys, while
 * ids follow from the names.
 */
const kinds: [ESupplierType, names: string[]][] = [
  [SYSTEM_CAN_IMPORT, ['携程商旅', '飞鸿商旅']],
  [SYSTEM_CAN_NOT_IMPORT, ['云途票务', '安住酒店']],
  [COMPANY_CUSTOM, ['西湖差旅服务社', '钱江会务', ...domesticCities.map(({ name }) => `${name}高新会务`)]],
];

export const suppliers = table<Supplier>('Supplier', () =>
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
    })),
  ),
);
