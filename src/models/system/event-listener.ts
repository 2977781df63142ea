/*
 * Describes a webhook registration: the address, the event, a period, and the company that it
 * belongs to, with a flag for registrations that apply to all companies.
 */
import { Create, type Creates, Field, ModelObject, ModelRegistry, Table, Types, UUIDV1 } from '@api/model';
import { now } from '@shared/dates';

/**
 * Passed to the fields as a function, so that the default isn't fixed at the time when the module
 * loads.
 */
const atOnce = () => now().toDate();

/** A webhook: an external address that the servers call after an event. */
@Table(ModelRegistry.eventListener, 'event.EventListener')
export class EventListener extends ModelObject {
  @Field({ type: Types.UUID, defaultValue: UUIDV1 }) id!: string;
  @Field({ type: Types.TEXT, defaultValue: '' }) url!: string;
  @Field({ type: Types.STRING, defaultValue: '' }) event!: string;
  @Field({ type: Types.DATE, defaultValue: atOnce }) startDate!: Date;
  @Field({ type: Types.DATE, defaultValue: atOnce }) endDate!: Date;
  @Field({ type: Types.UUID, defaultValue: '' }) companyId!: string;
  @Field({ type: Types.BOOLEAN, defaultValue: false }) isForAllCorp!: boolean;

  @Create() static create: Creates<EventListener>;
}
