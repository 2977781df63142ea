import { type ELinkmanType } from '@models/company/company.enums';
import { table } from '../core/database';

/** Somebody outside the company with whom its staff travel. */
export interface Linkman {
  name: string;
  mobile?: string;
  companyId: string;
  sex: number;
  /** Staff id of the one who entered the contact. */
  operatorId?: string;
  type?: ELinkmanType;
  companyName?: string;
}

export const linkmen = table<Linkman>('Linkman', { module: 'linkman' });
