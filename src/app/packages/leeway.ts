/** How many days a booking may lie before or after the planned day. */
export const daysOfLeeway = 3;
