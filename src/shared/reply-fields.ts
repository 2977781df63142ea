/*
 * Some services send null for an empty list, or a number as text. The functions here correct this by the field's name,
 * because null may also stand for a missing object.
 */

/**
 * Fields that hold a list, and remote operations that return a list. For these names, null becomes an empty list. Don't
 * add fields in which null has a meaning: in the seat classes of a travel policy, null means that there is no rule.
 */
const lists = new Set(
  [
    'list resultData items success failed',
    // From the booking service
    'flightOrders trainOrders hotelOrders orderDetails orderDetailVms customers feeList dayPrice tmcFlightOrderFeeList',
    'segments cabins tmcSeats hotelRooms dailayHotelRoomInfo images penalties phoneNumbers businessZones',
    // From the car service
    'agentList driverLocations',
    // From the main server
    'ids accompanyList placeList budgets routes persons staffList childDepartments destinationPlacesInfo',
    'getUsuallyApprove getDepartments getOrders getTripApprovesByApproverUser getApproves getOldApproves',
    'getValidTripDetails getInUseProjects getTravelPolicies getSelfCompanies getSuppliers getStaffsByAccountId getParents',
  ].flatMap((names) => names.split(' ')),
);

/** Fields with a status number, which some services send as text. */
const codes = new Set(['orderStatus', 'orderState', 'orderPayStatus', 'status']);

export const isList = (name: string): boolean => lists.has(name);

/** Corrects `value`. `name` is its field, or the remote operation that has returned it. */
export function fieldOf(name: string, value: unknown): unknown {
  if (value === null && isList(name)) return [];
  return typeof value === 'string' && codes.has(name) && /^\d+$/.test(value) ? Number(value) : value;
}

/** Applies `fieldOf` at every depth. Changes the reply itself. */
export function withFields<Reply>(reply: Reply): Reply {
  if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>;
    for (const name of Object.keys(record)) record[name] = withFields(fieldOf(name, record[name]));
  }
  return reply;
}
