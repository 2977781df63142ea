/*
 * Distributes the sample trips over the database tables, one export for each table. All of them
 * call `sampleTrips`, which returns the same trips while the tables are filled in one go, so that
 * records in different tables fit together. Invoice pictures are drawn afterwards from the stored
 * invoices.
 */
import { ETripType } from '@models/trip/trip.enums';
import { type Database, samplesOf } from '../../core/database';
import { keepDrawing } from '../../rules/files';
import { tripDetailInvoices } from '../../tables/trips/invoices';
import { tripPlanLogs } from '../../tables/trips/logs';
import {
  tripDetailHotels,
  tripDetails,
  tripDetailSpecials,
  tripDetailSubsidies,
  tripDetailTraffics,
  tripPlans,
} from '../../tables/trips/plans';
import { approves, tripApproves } from '../../tables/trips/requests';
import { drawInvoice } from './invoice-picture';
import { sampleTrips } from './trips';

export const approveSamples = samplesOf(approves, () => sampleTrips().map(({ approve }) => approve));

/**
 * A trip that was stopped for lack of budget has no such record, and `?? []` makes it disappear
 * from the list.
 */
export const tripApproveSamples = samplesOf(tripApproves, () =>
  sampleTrips().flatMap(({ tripApprove }) => tripApprove ?? []),
);

/**
 * Only approved trips have a plan.
 */
export const tripPlanSamples = samplesOf(tripPlans, () => sampleTrips().flatMap(({ plan }) => plan ?? []));

export const tripDetailSamples = samplesOf(tripDetails, () =>
  sampleTrips().flatMap(({ items }) => items.map(({ detail }) => detail)),
);

/**
 * Each item consists of a general `detail` and a `kind` with the fields of its type. The compiler
 * can't tell which kind belongs to which type, hence the cast: the caller has to name the types
 * that fit `K`. Trips without a plan have no items and add nothing.
 */
const ofKind = <K extends object>(...types: ETripType[]) =>
  sampleTrips()
    .flatMap(({ items }) => items)
    .filter(({ detail }) => types.includes(detail.type))
    .map(({ kind }) => kind as unknown as K & { id: string });

/**
 * Outward and return journeys share one table.
 */
export const tripDetailTrafficSamples = samplesOf(tripDetailTraffics, () =>
  ofKind(ETripType.OUT_TRIP, ETripType.BACK_TRIP),
);

export const tripDetailHotelSamples = samplesOf(tripDetailHotels, () => ofKind(ETripType.HOTEL));

export const tripDetailSubsidySamples = samplesOf(tripDetailSubsidies, () => ofKind(ETripType.SUBSIDY));

export const tripDetailSpecialSamples = samplesOf(tripDetailSpecials, () => ofKind(ETripType.SPECIAL_APPROVE));

export const tripDetailInvoiceSamples = samplesOf(
  tripDetailInvoices,
  () => sampleTrips().flatMap(({ invoices }) => invoices),
  drawPictures,
);

/**
 * Needs the invoices to be in the table already. All sample invoices have a picture id, so
 * `pictureFileId!` holds here.
 */
function drawPictures(db: Database): void {
  for (const invoice of db.table(tripDetailInvoices).find())
    keepDrawing(db, invoice.pictureFileId!, drawInvoice(invoice));
}

export const tripPlanLogSamples = samplesOf(tripPlanLogs, () => sampleTrips().flatMap(({ logs }) => logs));
