import { topic } from '@shared/event-bus';

/** An order was refused: what its pages offer may be sold by now, so whoever shows it asks again. */
export const offerRefused = topic('booking:offerRefused');
