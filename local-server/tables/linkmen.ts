import { type ELinkmanType } from '@models/company/company.enums';
import { table } from '../core/database';

/** A person outside the company who travels with its staff. */
export interface Linkman {
  name: string;
  mobile?: string;
  companyId: string;
  sex: number;
  /** The staff member who entered the contact. */
  operatorId?: string;
  type?: ELinkmanType;
  companyName?: string;
}

export const linkmen = table<Linkman>('Linkman', { module: 'linkman' });
