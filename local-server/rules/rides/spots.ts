/*
 * Converts between the app's positions and the map's spots, which name the same coordinates
 * differently.
 */
import { type Position } from '../../../src/car/core/car-order';
import { type Spot } from '../../maps/terrain';

export const spotOf = ({ latitude, longitude }: Position): Spot => ({ lat: latitude, lng: longitude });

/**
 * Six decimals are roughly 0.1 metres.
 */
export const positionOf = ({ lat, lng }: Spot): Position => ({
  latitude: Number(lat.toFixed(6)),
  longitude: Number(lng.toFixed(6)),
});
