import { topic } from '@shared/event-bus';

/** Published after the server refused an order. The offer may be sold out, so pages that show offers reload them. */
export const offerRefused = topic('booking:offerRefused');
