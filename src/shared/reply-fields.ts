/*
 * What services write in more than one way, and the app reads in one. It is told by names, for null may as well be a
 * record that isn't there.
 */

/**
 * Lists, by the names of fields, and of remote operations that answer with one. Null is an empty one. Where it means that
 * nothing was laid down, as for the classes that a travel policy admits, the name doesn't belong here.
 */
const lists = new Set(
  [
    'list resultData items success failed',
    // Of the booking service.
    'flightOrders trainOrders hotelOrders orderDetails orderDetailVms customers feeList dayPrice tmcFlightOrderFeeList',
    'segments cabins tmcSeats hotelRooms dailayHotelRoomInfo images penalties phoneNumbers businessZones',
    // Of the car service.
    'agentList driverLocations',
    // Of the main server; the first is what a search has found.
    'ids accompanyList placeList budgets routes persons staffList childDepartments destinationPlacesInfo',
    'getUsuallyApprove getDepartments getOrders getTripApprovesByApproverUser getApproves getOldApproves',
    'getValidTripDetails getInUseProjects getTravelPolicies getSelfCompanies getSuppliers getStaffsByAccountId getParents',
  ].flatMap((names) => names.split(' ')),
);

/** Numbers of states. Some services write them as text. */
const codes = new Set(['orderStatus', 'orderState', 'orderPayStatus', 'status']);

export const isList = (name: string): boolean => lists.has(name);

/** The value of a field, or the answer of a remote operation. */
export function fieldOf(name: string, value: unknown): unknown {
  if (value === null && isList(name)) return [];
  return typeof value === 'string' && codes.has(name) && /^\d+$/.test(value) ? Number(value) : value;
}

/** Does what `fieldOf` does for all fields of a reply, at every depth; changes the reply itself. */
export function withFields<Reply>(reply: Reply): Reply {
  if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>;
    for (const name of Object.keys(record)) record[name] = withFields(fieldOf(name, record[name]));
  }
  return reply;
}
