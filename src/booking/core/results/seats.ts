/** "A" if there are plenty of seats, otherwise the number of seats left. */
export type SeatCount = string | number;

export function seatsText(seatCount: SeatCount): string {
  return seatCount === 'A' ? '有票' : `${seatCount}张`;
}

export function hasTooFewSeats(seatCount: SeatCount, travellers: number): boolean {
  return seatCount !== 'A' && Number(seatCount) < travellers;
}
