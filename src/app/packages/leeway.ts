/** How many days a booking may lie before or after the day that the trip plans. */
export const daysOfLeeway = 3;
