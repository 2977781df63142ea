/** A place that the user picked on the map. */
export interface MapPlace {
  title: string;
  address?: string;
  point?: { lat: number; lng: number };
}
