/*
 * Turns a table of codes and message templates into functions that create errors. `ERROR_CODE`
 * makes each entry of `ERR`: calling it completes the template through `fill` and returns a new
 * `ERROR_CODE_C`, while its own `code` and `msg` can be read without creating an error.
 * `DefineErrorCode` adds entries to the same table at run time. Importing the module also
 * registers the Chinese relative times under 'cn', a side effect that formatting such times
 * depends on.
 */
import { defineRelativeTimes } from '@shared/dates';
import { Refusal } from '@shared/refusal';

/** An error whose code and message the servers and the app share. */
export class ERROR_CODE_C extends Refusal<number> {
  /** The message with `values` in place of its placeholders. */
  format(...values: unknown[]): string {
    // Works on placeholders that are still in `msg`: `ERR.INVALID_ARGUMENT().format('city')`
    // returns "参数 city 不正确". Even without values, "%%" becomes "%" here.
    return fill(this.msg, values);
  }

  /**
   * `JSON.stringify` calls this. Without it, the result would depend on which fields of the error
   * are enumerable.
   */
  toJSON(): { code: number; msg: string } {
    return { code: this.code, msg: this.msg };
  }
}

/**
 * Creates an error: `throw ERR.NOT_FOUND()`. The arguments replace the placeholders in the message. To recognise an
 * error, compare its `code`.
 */
interface ErrorEntry {
  (...values: unknown[]): ERROR_CODE_C;
  /**
   * Lets callers test `error.code === ERR.NEED_LOGIN.code` without creating an error.
   */
  readonly code: number;
  /**
   * The template as it was defined, with its placeholders.
   */
  readonly msg: string;
}

/**
 * Doesn't check whether the code is already in use; only `DefineErrorCode` does. Each call of the
 * returned function creates another error, so callers never share an instance.
 */
export function ERROR_CODE(code: number, msg: string): ErrorEntry {
  // Without arguments, the template is kept unchanged, including "%%", so that `format` can still
  // fill it later. With "100%%", no argument gives "100%%", and the argument "x" gives "100% x".
  const make = (...values: unknown[]) => new ERROR_CODE_C(code, values.length ? fill(msg, values) : msg);
  // `JSON.stringify` returns undefined for a plain function. With `toJSON`, an entry passed for
  // "%j" appears as its code and message, which `DefineErrorCode` relies on.
  return Object.assign(make, { code, msg, toJSON: () => ({ code, msg }) });
}

/** Replaces "%s", "%d", "%j" and "%%" from left to right, and appends the remaining values. */
function fill(text: string, values: unknown[]): string {
  // Index of the first unused value. The callback advances it, and the last line appends whatever
  // is left from there.
  let next = 0;
  // The text is scanned once, so a "%s" inside a value isn't filled in turn. Because the
  // replacement comes from a function, "$&" in a value has no special meaning either.
  const filled = text.replace(/%[sdj%]/g, (placeholder) => {
    // Must come before the check for missing values: "%%" uses up no value, and becomes "%" even
    // when none are left.
    if (placeholder === '%%') return '%';
    // A placeholder without a value stays visible in the message instead of becoming "undefined".
    if (next >= values.length) return placeholder;
    const value = values[next++];
    // "7" gives 7 and "1.5" stays 1.5, but text that isn't a number gives NaN.
    if (placeholder === '%d') return String(Number(value));
    // `JSON.stringify` can return undefined, for example for undefined itself, and `String` turns
    // this into text. A circular object makes it throw.
    return placeholder === '%j' ? String(JSON.stringify(value)) : String(value);
  });
  // "没有权限访问: %s" with "读取" and "草稿" uses the first value in the text and appends the second after
  // a space. If nothing is left over, no space is added.
  return [filled, ...values.slice(next).map(String)].join(' ');
}

/**
 * A negative code other than -500 means that the server refuses a request for a business reason. The codes from 400 on
 * are like those of HTTP.
 */
export const ERR = {
  SUCCESS: ERROR_CODE(0, 'SUCCESS'),
  DATA_NOT_EXIST: ERROR_CODE(-1, '数据不存在'),
  FORMAT_NOT_SUPPORT: ERROR_CODE(-2, '不支持的数据格式'),
  VERSION_NOT_EXIST: ERROR_CODE(-3, '版本不存在'),
  APP_ID_NOT_EXIST: ERROR_CODE(-4, '应用ID不存在'),
  SIGN_TYPE_NOT_SUPPORT: ERROR_CODE(-5, '不支持的签名类型'),
  SIGN_TYPE_EMPTY: ERROR_CODE(-6, '签名类型不能为空'),
  SIGN_EMPTY: ERROR_CODE(-7, '签名不能为空'),
  SIGN_ERROR: ERROR_CODE(-8, '签名错误'),
  TIMESTAMP_EMPTY: ERROR_CODE(-9, '时间戳不能为空'),
  TIMESTAMP_TIMEOUT: ERROR_CODE(-10, '时间戳已过期'),
  DATA_FORMAT_ERROR: ERROR_CODE(-11, '数据格式错误'),
  METHOD_NOT_EXIST: ERROR_CODE(-12, '方法不存在'),
  METHOD_NOT_SUPPORT: ERROR_CODE(-13, '不支持的方法'),
  MOBILE_EMPTY: ERROR_CODE(-14, '手机号不能为空'),
  PWD_EMPTY: ERROR_CODE(-15, '密码不能为空'),
  APP_FORBIDDEN: ERROR_CODE(-16, '应用已被禁用'),
  IP_FORBIDDEN: ERROR_CODE(-17, 'IP地址已被禁止访问'),
  HOST_FORBIDDEN: ERROR_CODE(-18, '域名已被禁止访问'),
  ACCOUNT_NOT_EXIST: ERROR_CODE(-19, '账号不存在'),
  ACCOUNT_FORBIDDEN: ERROR_CODE(-20, '账号已被禁用'),
  PASSWORD_NOT_MATCH: ERROR_CODE(-21, '账号或密码不正确'),
  TOKEN_EXPIRE: ERROR_CODE(-22, '登录凭证已过期'),
  REDIRECT_EMPTY: ERROR_CODE(-23, '跳转地址不能为空'),
  NEED_LOGIN: ERROR_CODE(-24, '登录已失效'),
  ACCOUNT_TEMP_FORBIDDEN: ERROR_CODE(-25, '账号已被临时锁定'),
  EMAIL_EMPTY: ERROR_CODE(-26, '邮箱不能为空'),
  ACTIVE_URL_INVALID: ERROR_CODE(-27, '激活链接已经失效'),
  INVITED_URL_INVALID: ERROR_CODE(-39, '邀请链接已经失效'),
  INVITED_URL_FORBIDDEN: ERROR_CODE(-40, '邀请链接已被禁用'),
  ACCOUNT_NOT_ACTIVE: ERROR_CODE(-28, '账号还未激活'),
  EMAIL_HAS_REGISTRY: ERROR_CODE(-29, '邮箱已注册'),
  EMAIL_FORMAT_INVALID: ERROR_CODE(-30, '邮箱格式不正确'),
  EMAIL_SUFFIX_INVALID: ERROR_CODE(-36, '邮箱后缀不正确'),
  EMAIL_NOT_REGISTRY: ERROR_CODE(-31, '邮箱还未注册'),
  PWD_ERROR: ERROR_CODE(-32, '密码不正确'),
  DOMAIN_HAS_EXIST: ERROR_CODE(-33, '邮箱域名已存在'),
  EMAIL_IS_PUBLIC: ERROR_CODE(-34, '不能使用公共邮箱'),
  NOP_METHOD: ERROR_CODE(-35, '空方法'),
  NOTALLOWED_MODIFY_EMAIL: ERROR_CODE(-36, '不允许修改邮箱'),
  NO_VALIDATE_MOBILE: ERROR_CODE(-37, '您的手机号还未验证'),
  NO_VALIDATE_EMAIL: ERROR_CODE(-38, '您的邮箱还未验证'),
  USERNAME_EMPTY: ERROR_CODE(-39, '用户名不能为空'),
  USERNAME_ERR_FORMAT: ERROR_CODE(-40, '用户名格式不正确'),
  TRAVEL_POLICY_NOT_EXIST: ERROR_CODE(-50, '差旅标准不存在'),
  CITY_NOT_EXIST: ERROR_CODE(-51, '城市不存在'),
  CHECK_IN_DATE_FORMAT_ERROR: ERROR_CODE(-52, '入住日期格式不正确'),
  CHECK_OUT_DATE_FORMAT_ERROR: ERROR_CODE(-53, '离店日期格式不正确'),
  LEAVE_DATE_FORMAT_ERROR: ERROR_CODE(-54, '出发日期格式不正确'),
  GO_BACK_DATE_FORMAT_ERROR: ERROR_CODE(-55, '返程日期格式不正确'),
  ABROAD_TRAVEL_POLICY_NOT_EXIST: ERROR_CODE(-56, '国际差旅标准不存在'),
  TRAVEL_POLICY_NAME_REPEAT: ERROR_CODE(-57, '差旅标准名称重复'),
  ACCOUNT_NOT_ALLOW_LOGIN: ERROR_CODE(-58, '该账号不允许登录'),
  ERROR_CODE_REDIFINE: ERROR_CODE(-99, '错误码重复定义: %j, %s, %d, %s'),
  MOBILE_HAS_REGISTRY: ERROR_CODE(-100, '手机号已注册'),
  MOBILE_NOT_CORRECT: ERROR_CODE(-101, '手机号格式不正确'),
  PASSWORD_EMPTY: ERROR_CODE(-102, '密码不能为空'),
  USER_NOT_EXIST: ERROR_CODE(-103, '用户不存在'),
  USER_FORBIDDEN: ERROR_CODE(-104, '用户已被禁用'),
  PASSWORD_ERROR: ERROR_CODE(-105, '密码错误'),
  APP_ID_EMPTY: ERROR_CODE(-106, '应用ID不能为空'),
  APP_NOT_EXIST: ERROR_CODE(-107, '应用不存在'),
  TIME_EXPIRE: ERROR_CODE(-109, '已过有效期'),
  NOT_SUPPORT_METHOD: ERROR_CODE(403, '不支持的请求方法'),
  CODE_EMPTY: ERROR_CODE(-110, '验证码不能为空'),
  NICKNAME_EMPTY: ERROR_CODE(-111, '昵称不能为空'),
  CODE_ERROR: ERROR_CODE(-112, '验证码错误'),
  IP_EMPTY: ERROR_CODE(-113, 'IP地址不能为空'),
  PAYMENT_PWD_FORMAT_ERROR: ERROR_CODE(-120, '支付密码格式不正确'),
  PAYMENT_PWD_ERROR: ERROR_CODE(-121, '支付密码错误'),
  PAYMENT_PWD_NOT_SET: ERROR_CODE(-122, '还未设置支付密码'),
  BALANCE_NOT_ENOUGH: ERROR_CODE(-122, '余额不足'),
  MONEY_FORMAT_ERROR: ERROR_CODE(-123, '金额格式不正确'),
  MONEY_CHANGE_CHANNEL_EMPTY: ERROR_CODE(-124, '资金变动渠道不能为空'),
  PAYMENT_PWD_HAS_SET: ERROR_CODE(-124, '支付密码已设置'),
  PAYMENT_PWD_EQUAL_LOGIN_PWD: ERROR_CODE(-125, '支付密码不能与登录密码相同'),
  BANK_CARD_TYPE_EMPTY: ERROR_CODE(-126, '银行卡类型不能为空'),
  BANK_CARD_NO_EMPTY: ERROR_CODE(-127, '银行卡号不能为空'),
  BANK_BELONG_EMPTY: ERROR_CODE(-128, '开户行不能为空'),
  MONEY_CHANGE: ERROR_CODE(-129, '资金变动失败'),
  CHANGE_STATUS: ERROR_CODE(-130, '状态变更失败'),
  PAYMENT_PWD_EMPTY: ERROR_CODE(-131, '支付密码不能为空'),
  WITHDRAW_ACCOUNTID_EMPTY: ERROR_CODE(-132, '提现账号不能为空'),
  ISLANDER_ID_EMPTY: ERROR_CODE(-133, '用户ID不能为空'),
  ORDERNO_EMPTY: ERROR_CODE(-134, '订单号不能为空'),
  MOBILE_MSG_SEND_OUT_LIMIT: ERROR_CODE(-135, '该手机号发送短信次数已达上限'),
  IP_MSG_SEND_OUT_LIMIT: ERROR_CODE(-136, '该IP地址发送短信次数已达上限'),
  OPEN_ID_INVALID: ERROR_CODE(-137, 'OpenID无效'),
  COMPANY_NOT_EXIST: ERROR_CODE(137, '企业不存在'),
  TRIP_PLAN_NOT_EXIST: ERROR_CODE(-138, '出差计划不存在'),
  CONSUME_DETAIL_NOT_EXIST: ERROR_CODE(-139, '消费明细不存在'),
  AGENCY_NOT_EXIST: ERROR_CODE(-140, '代理商不存在'),
  AGENCY_USER_NOT_EXIST: ERROR_CODE(-141, '代理商用户不存在'),
  INVALID_ARGUMENT: ERROR_CODE(-150, '参数 %s 不正确'),
  INVALID_FORMAT: ERROR_CODE(-151, '参数 %s 格式不正确'),
  TRAVEL_BUDGET_NOT_FOUND: ERROR_CODE(-152, '出差预算不存在'),
  TRIP_DETAIL_FOUND: ERROR_CODE(-153, '出差明细不存在'),
  TRIP_PLAN_STATUS_ERR: ERROR_CODE(-154, '出差计划状态不正确'),
  LINE_ID_EMPTY: ERROR_CODE(-200, '线路ID不能为空'),
  LINE_NOT_EXIST: ERROR_CODE(-201, '线路不存在'),
  TEAM_NOT_EXIST: ERROR_CODE(-202, '团队不存在'),
  MONEY_STATUS_ERROR: ERROR_CODE(-203, '资金状态不正确'),
  MONEY_CHANGE_REASON_EMPTY: ERROR_CODE(-204, '资金变动原因不能为空'),
  ORDER_ID_EMPTY: ERROR_CODE(-300, '订单ID不能为空'),
  ORDER_HAS_PAYED: ERROR_CODE(-301, '订单已支付'),
  ORDER_NOT_EXIST: ERROR_CODE(-302, '订单不存在'),
  ORDER_HAS_APPLIED_REFUND: ERROR_CODE(-302, '订单已申请退款'),
  ORDER_REFUND_NOT_EXIST: ERROR_CODE(-303, '退款申请不存在'),
  SCORE_ERROR: ERROR_CODE(-304, '评分不正确'),
  TRANSFORM_TARGET_EQUAL_SELF: ERROR_CODE(-305, '不能转给自己'),
  ORDER_HAS_CONFIRM: ERROR_CODE(-306, '订单已确认'),
  ORDER_HAS_RELATED: ERROR_CODE(-307, '您已关联过该订单'),
  ORDER_NOT_YOURS: ERROR_CODE(-308, '只能使用自己的订单'),
  HAS_NOT_BIND: ERROR_CODE(-309, '您还未绑定账号'),
  BIND_ACCOUNT_ERR: ERROR_CODE(-310, '绑定账号验证失败'),
  SHORT_OF_POINT: ERROR_CODE(-311, '积分不足'),
  COMPANY_SHORT_OF_MONEY_FUND: ERROR_CODE(-312, '企业资金不足'),
  BAD_REQUEST: ERROR_CODE(400, '请求不正确'),
  UNAUTHORIZED: ERROR_CODE(401, '未授权'),
  PAYMENT_REQUIRED: ERROR_CODE(402, '需要付款'),
  FORBIDDEN: ERROR_CODE(403, '禁止访问'),
  PERMISSION_DENY: ERROR_CODE(403, '没有权限访问: %s'),
  NOT_FOUND: ERROR_CODE(404, '访问的内容不存在'),
  NOT_ACCEPTABLE: ERROR_CODE(406, '无法接受的请求'),
  REQUEST_TIMED_OUT: ERROR_CODE(408, '请求超时'),
  SYSTEM_ERROR: ERROR_CODE(-500, '系统错误,请稍后重试'),
  INTERNAL_ERROR: ERROR_CODE(500, '服务器内部错误'),
  NOT_IMPLEMENTED: ERROR_CODE(501, '功能未实现'),
  SERVER_UNAVAILABLE: ERROR_CODE(503, '服务暂不可用'),
  VERSION_NOT_SUPPORTED: ERROR_CODE(505, '不支持的版本'),
  BEYOND_LIMIT_NUM: ERROR_CODE(506, '超出数量限制'),
};

/**
 * Plain texts without a code or placeholders. `MSG.PASSWORD_EMPTY` is a string, whereas
 * `ERR.PASSWORD_EMPTY` is a function that creates an error.
 */
export const MSG = {
  NEED_REFRESH_LOGIN: '密码修改成功，您需要重新登录',
  SUCCESS_FIND_PASSWORD: '密码修改成功',
  CHECK_CODE_ERROR: '验证码不正确',
  MOBILE_FORMAT_ERROR: '手机号格式不正确',
  SUCCESS_CREATE_TEAM: '恭喜您,工作团队已经创建成功!',
  PASSWORD_EMPTY: '密码不能为空',
};

/** The name and the code must both be new. */
export function DefineErrorCode(name: string, code: number, msg: string): void {
  // The same object under a wider type, not a copy, so that names unknown at compile time can be
  // read and written.
  const entries: Record<string, ErrorEntry> = ERR;
  // The name is checked first, then the code. `hasOwn` ignores inherited members, so a name such
  // as "toString" counts as new. `Number` lets a code given as text match, too. If several entries
  // have the code, the first in the table is reported.
  const taken = Object.hasOwn(entries, name)
    ? entries[name]
    : Object.values(entries).find((entry) => entry.code === Number(code));
  // Throws a plain `Error` with only the text, so it has no `code` to compare. The table is still
  // unchanged at this point.
  if (taken) throw new Error(ERR.ERROR_CODE_REDIFINE(taken, name, code, msg).msg);
  // Whoever has imported `ERR` sees the new entry, but the type of `ERR` doesn't list it, so typed
  // code needs a cast to call it.
  entries[name] = ERROR_CODE(code, msg);
}

// Relative times, such as 3天之前.
defineRelativeTimes('cn', {
  future: '%s之后',
  past: '%s之前',
  s: '1秒钟',
  ss: '%d秒',
  m: '1分钟',
  mm: '%d分钟',
  h: '1小时',
  hh: '%d小时',
  d: '1天',
  dd: '%d天',
  M: '1个月',
  MM: '%d月',
  y: '1年',
  yy: '%d年',
});

/**
 * Holds the same objects as the named exports, so an entry added through one is also found through
 * the other.
 */
export default { ERROR_CODE_C, ERROR_CODE, ERR, MSG, DefineErrorCode };
