import dayjs, { type Dayjs, type PluginFunc } from 'dayjs';

/** The app's time zone, also used for places without their own. */
export const HOME_ZONE = 'Asia/Shanghai';

/**
 * Internal fields of dayjs. Any release may change them, so package.json pins the version. After an update of dayjs,
 * run `npm test -- shared/dates`.
 */
interface Inner extends Dayjs {
  /** The date and time on a clock in the date's zone, stored as if they were UTC. */
  $d: Date;
  $x: { zone?: string };
  $utils(): { p(unit?: string): string };
  parse(config: { date: unknown; utc?: boolean; x?: { zone?: string } }): void;
  init(): void;
}

/** Matches a text without a time zone, such as "2027-03-01 10:00". */
const withoutZone = /^\d{4}[-/]?\d{0,2}[-/]?\d{0,2}[Tt\s]*\d{0,2}:?\d{0,2}:?\d{0,2}[.:]?\d*$/;
const smallUnits = ['hour', 'minute', 'second', 'millisecond'];

/**
 * Gives every dayjs date its own time zone: `HOME_ZONE`, or the zone passed to `clockIn`. The time zone plugin of dayjs
 * depends on the device's time zone, so it loses an hour, and sometimes a day, when summer time begins there.
 */
export const zonedClock: PluginFunc = (_, { prototype }) => {
  const clock = prototype as Inner;
  const { parse, toDate, add } = clock;
  Object.assign(clock, {
    parse(this: Inner, config: Parameters<Inner['parse']>[0]) {
      // Take the clock time of a copied date, or of a text without a time zone, as it is. Other values are converted
      // below.
      const isClockTime = !!config.x?.zone || (typeof config.date === 'string' && withoutZone.test(config.date));
      this.$x = { zone: HOME_ZONE, ...config.x };
      Object.assign(this, { $u: true });
      parse.call(this, { ...config, utc: true });
      if (isClockTime) return;
      this.$d = new Date(this.$d.getTime() + offsetAt(this.$x.zone!, this.$d.getTime()));
      this.init();
    },
    init(this: Inner) {
      const { $d } = this;
      Object.assign(this, {
        $y: $d.getUTCFullYear(),
        $M: $d.getUTCMonth(),
        $D: $d.getUTCDate(),
        $W: $d.getUTCDay(),
        $H: $d.getUTCHours(),
        $m: $d.getUTCMinutes(),
        $s: $d.getUTCSeconds(),
        $ms: $d.getUTCMilliseconds(),
      });
    },
    valueOf(this: Inner) {
      const shown = this.$d.getTime();
      const zone = this.$x.zone!;
      return shown - offsetAt(zone, shown - offsetAt(zone, shown));
    },
    // dayjs itself passes `type` to get a Date with the clock time of the zone. Without `type`, the Date is the real
    // moment.
    toDate(this: Inner, type?: string) {
      return type ? new Date(this.$d) : toDate.call(this);
    },
    toISOString(this: Inner) {
      return this.toDate().toISOString();
    },
    utcOffset(this: Inner) {
      return Math.round((this.$d.getTime() - this.valueOf()) / 60_000);
    },
    add(this: Inner, amount: number, unit?: dayjs.ManipulateType) {
      const later = add.call(this, amount, unit) as Inner;
      if (!smallUnits.includes(this.$utils().p(unit))) return later;
      // An added hour is 60 real minutes, even if summer time begins or ends in between.
      return clockIn(this.$x.zone!, this.valueOf() + later.$d.getTime() - this.$d.getTime());
    },
  });
};

/** `moment` is in milliseconds since 1970. */
export function clockIn(zone: string, moment: number): Dayjs {
  return showing(moment + offsetAt(zone, moment), zone);
}

/** Converts `moment`, in milliseconds since 1970, to the time zone of `other`. */
export const onClockOf = (other: Dayjs, moment: number): Dayjs => clockIn((other as Inner).$x.zone!, moment);

/** Changes only the time zone: 2 pm becomes 2 pm in `zone`. */
export function sameClock(other: Dayjs, zone: string): Dayjs {
  return showing((other as Inner).$d.getTime(), zone);
}

function showing(clockTime: number, zone: string): Dayjs {
  return dayjs(clockTime, { utc: true, x: { zone } } as never);
}

const formats = new Map<string, Intl.DateTimeFormat>();
const offsets = new Map<string, number>();
const quarter = 900_000;
/** The end of China's last summer time. Since then, the offset is always 8 hours. */
const settled = Date.UTC(1991, 8, 15);

/** Milliseconds by which the zone is ahead of UTC at this moment. */
function offsetAt(zone: string, moment: number): number {
  if (zone === HOME_ZONE && moment >= settled) return 8 * 3_600_000;
  if (Number.isNaN(moment)) return 0;
  // Reading an offset is slow. Clocks only change at full quarters of an hour, so cache one offset for each quarter.
  const key = `${zone} ${Math.floor(moment / quarter)}`;
  if (offsets.size > 5000) offsets.clear();
  if (!offsets.has(key)) offsets.set(key, readOffset(zone, Math.floor(moment / quarter) * quarter));
  return offsets.get(key)!;
}

function readOffset(timeZone: string, moment: number): number {
  let format = formats.get(timeZone);
  if (!format) {
    const numeric = 'numeric';
    const fields = {
      year: numeric,
      month: numeric,
      day: numeric,
      hour: numeric,
      minute: numeric,
      second: numeric,
    } as const;
    format = new Intl.DateTimeFormat('en', { timeZone, hourCycle: 'h23', era: 'short', ...fields });
    formats.set(timeZone, format);
  }
  const shown = Object.fromEntries(format.formatToParts(new Date(moment)).map(({ type, value }) => [type, value]));
  const year = shown['era'] === 'BC' ? 1 - Number(shown['year']) : Number(shown['year']);
  const [month, day, hour, minute, second] = ['month', 'day', 'hour', 'minute', 'second'].map((each) => +shown[each]);
  return new Date(0).setUTCFullYear(year, month - 1, day) + ((hour * 60 + minute) * 60 + second) * 1000 - moment;
}
