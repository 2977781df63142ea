/*
 * Services write some values in different ways, for example an empty list as null. The functions here convert these
 * values by the names of their fields, because null may also stand for a missing object.
 */

/**
 * Names of fields that hold a list, and of remote operations that return a list. If the server sends null for one of
 * these names, the app gets an empty list. Don't add fields in which null has a meaning. For example, null in the seat
 * classes of a travel policy means that there is no rule.
 */
const lists = new Set(
  [
    'list resultData items success failed',
    // Booking service
    'flightOrders trainOrders hotelOrders orderDetails orderDetailVms customers feeList dayPrice tmcFlightOrderFeeList',
    'segments cabins tmcSeats hotelRooms dailayHotelRoomInfo images penalties phoneNumbers businessZones',
    // Car service
    'agentList driverLocations',
    // Main server. `ids` is the result of a search.
    'ids accompanyList placeList budgets routes persons staffList childDepartments destinationPlacesInfo',
    'getUsuallyApprove getDepartments getOrders getTripApprovesByApproverUser getApproves getOldApproves',
    'getValidTripDetails getInUseProjects getTravelPolicies getSelfCompanies getSuppliers getStaffsByAccountId getParents',
  ].flatMap((names) => names.split(' ')),
);

/** Names of fields with a status number. Some services send the number as text. */
const codes = new Set(['orderStatus', 'orderState', 'orderPayStatus', 'status']);

export const isList = (name: string): boolean => lists.has(name);

/** Converts the value of a field, or the answer of a remote operation, to the form that the app expects. */
export function fieldOf(name: string, value: unknown): unknown {
  if (value === null && isList(name)) return [];
  return typeof value === 'string' && codes.has(name) && /^\d+$/.test(value) ? Number(value) : value;
}

/** Applies `fieldOf` to all fields of a reply, at every depth. Changes the reply itself. */
export function withFields<Reply>(reply: Reply): Reply {
  if (reply && typeof reply === 'object') {
    const record = reply as Record<string, unknown>;
    for (const name of Object.keys(record)) record[name] = withFields(fieldOf(name, record[name]));
  }
  return reply;
}
