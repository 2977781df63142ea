import {
  Create,
  type Creates,
  ESex,
  Field,
  ModelObject,
  ModelRegistry,
  type Pager,
  Table,
  Types,
  UUIDV1,
} from '@api/model';

import { type ELinkmanType } from './company.enums';

/** Somebody outside the company with whom its staff travel. */
@Table(ModelRegistry.linkman, 'staff.Linkman')
export class Linkman extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.STRING }) mobile?: string | null;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.INTEGER, defaultValue: ESex.MALE }) sex!: ESex;
  /** Who entered the contact. */
  @Field({ type: Types.UUID }) operatorId?: string | null;
  @Field({ type: Types.INTEGER }) type?: ELinkmanType | null;
  /** The contact's own company. */
  @Field({ type: Types.STRING }) companyName?: string | null;

  @Create() static create: Creates<Linkman>;

  /** The company's contacts that were entered under this object's id, newest first. */
  getLinkmans(): Promise<Pager<Linkman>> {
    const { companyId, id: operatorId } = this;
    return ModelRegistry.linkman.find({ where: { companyId, operatorId }, order: [['created_at', 'desc']] });
  }
}
