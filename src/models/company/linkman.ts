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

/** A person from outside the company who travels with its staff. */
@Table(ModelRegistry.linkman, 'staff.Linkman')
export class Linkman extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.STRING }) name!: string;
  @Field({ type: Types.STRING }) mobile?: string | null;
  @Field({ type: Types.UUID }) companyId!: string;
  @Field({ type: Types.INTEGER, defaultValue: ESex.MALE }) sex!: ESex;
  /** The staff member who entered the contact. */
  @Field({ type: Types.UUID }) operatorId?: string | null;
  @Field({ type: Types.INTEGER }) type?: ELinkmanType | null;
  /** The company that the contact works for. */
  @Field({ type: Types.STRING }) companyName?: string | null;

  @Create() static create: Creates<Linkman>;

  /**
   * The contacts that a staff member has entered, newest first. `id` must be the id of this staff member, not of a
   * contact.
   */
  getLinkmans(): Promise<Pager<Linkman>> {
    const { companyId, id: operatorId } = this;
    return ModelRegistry.linkman.find({ where: { companyId, operatorId }, order: [['created_at', 'desc']] });
  }
}
