/*
 * Models one identity document of a person, with empty texts instead of null as defaults for
 * names, number and mobile. `DocumentValues` in `staff.api.ts` derives from this class, so a field
 * added here also becomes a permitted value when documents are created or updated.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types } from '@api/model';
import { now } from '@shared/dates';

import { ECertificateType } from './staff.enums';

/** An identity document for booking tickets. The server's module `staff` loads and saves it. */
@Table(ModelRegistry.identityInfo, 'staff.IdentityInfo')
export class IdentityInfo extends ModelObject {
  @Field({ type: Types.UUID }) id!: string;
  @Field({ type: Types.UUID }) staffId!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) fullName!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) firstName!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) lastName!: string;
  @Field({ type: Types.INTEGER, defaultValue: ECertificateType.ID }) certificateType!: ECertificateType;
  /**
   * A function, so that the time is read when the default is needed and not once at loading. An
   * untouched birthday is therefore the current time, not an empty value.
   */
  @Field({ type: Types.DATE, defaultValue: () => now().toDate() }) birthday!: Date;
  @Field({ type: Types.STRING, defaultValue: '' }) idNo!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) mobile!: string;
  @Field({ type: Types.DATE }) expiryDate?: Date | null;

  @Create() static create: Creates<IdentityInfo>;
}
