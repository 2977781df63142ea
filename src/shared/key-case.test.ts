/*
 * Tests both key conversions side by side: first how single keys are split into words, then how
 * nested values, null and objects without convertible keys are treated.
 */
import { deepConvertObj } from './key-case';

const toCamel = deepConvertObj.deepConvertObjectKeysToCamelCase;
const toSnake = deepConvertObj.deepConvertObjectKeysToSnakeCase;

describe('deepConvertObj', () => {
  // Both results come from the same split into words. In "PDFName" the capitals stop before the
  // one that starts "Name", which gives pdf and name. "21st" is one word because a capital
  // follows, but in "1stclass" a small letter follows, so 1 and stclass are separate. Characters
  // that fit no word, such as $ or a space, are dropped.
  it.each([
    ['user_name', 'userName', 'user_name'],
    ['UserName', 'userName', 'user_name'],
    ['tripPlanId', 'tripPlanId', 'trip_plan_id'],
    ['PDFName', 'pdfName', 'pdf_name'],
    ['orderID', 'orderId', 'order_id'],
    ['address1', 'address1', 'address_1'],
    ['address_1', 'address1', 'address_1'],
    ['the21stDay', 'the21stDay', 'the_21st_day'],
    ['1stclass', '1Stclass', '1_stclass'],
    ['$trace-id no', 'traceIdNo', 'trace_id_no'],
    ['车站Code', '车站Code', '车站_code'],
  ])('turns the key %s into %s and %s', (key, camel, snake) => {
    expect(toCamel({ [key]: 1 })).toEqual({ [camel]: 1 });
    expect(toSnake({ [key]: 1 })).toEqual({ [snake]: 1 });
  });

  it("converts objects inside lists and objects, and doesn't change the original", () => {
    const reply = {
      order_list: [{ order_no: 'A1', created_at: 5 }, 'x_y', [1, { is_ok: true }]],
      total_fee: undefined,
    };
    // A deep copy, because a change inside the nested list would also show up in a second
    // reference to `reply`.
    const before = structuredClone(reply);
    expect(toCamel(reply)).toEqual({
      orderList: [{ orderNo: 'A1', createdAt: 5 }, 'x_y', [1, { isOk: true }]],
      totalFee: undefined,
    });
    expect(reply).toEqual(before);
  });

  it('keeps null in camelCase, and makes null an empty object in snake_case', () => {
    expect(toCamel({ backTrip: null })).toEqual({ backTrip: null });
    expect(toSnake({ backTrip: [null] })).toEqual({ back_trip: [{}] });
    expect([toCamel(null), toSnake(null), toSnake(undefined)]).toEqual([null, {}, undefined]);
  });

  it('leaves dates, files and form data as they are', () => {
    const body = { leaveAt: new Date(0), photo: new Blob(['x']), form: new FormData() };
    const sent = toSnake(body) as Record<string, unknown>;
    // `toBe` compares identity, so even an equal copy of the date would fail.
    expect(sent['leave_at']).toBe(body.leaveAt);
    expect(sent['photo']).toBe(body.photo);
    expect(toSnake(body.form)).toBe(body.form);
  });
});
