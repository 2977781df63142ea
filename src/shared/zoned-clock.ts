import dayjs, { type Dayjs, type PluginFunc } from 'dayjs';

/** The app's time zone, also used for places without a time zone of their own. */
export const HOME_ZONE = 'Asia/Shanghai';

/**
 * Internal fields of dayjs that this plugin uses. Any release of dayjs may change these fields, so package.json pins
 * the version. After an update of dayjs, run `npm test -- shared/dates`.
 */
interface Inner extends Dayjs {
  /** The date and time that a clock in the date's zone shows, stored as if they were UTC. */
  $d: Date;
  $x: { zone?: string };
  $utils(): { p(unit?: string): string };
  parse(config: { date: unknown; utc?: boolean; x?: { zone?: string } }): void;
  init(): void;
}

/** A text without a time zone. It is read as a time in the date's own zone. */
const withoutZone = /^\d{4}[-/]?\d{0,2}[-/]?\d{0,2}[Tt\s]*\d{0,2}:?\d{0,2}:?\d{0,2}[.:]?\d*$/;
const smallUnits = ['hour', 'minute', 'second', 'millisecond'];

/**
 * Gives every dayjs date its own time zone: `HOME_ZONE`, or the zone passed to `clockIn`. The device's time zone is
 * ignored. The time zone plugin of dayjs depends on the device's clock, so it loses an hour, and sometimes a day, when
 * that clock changes to summer time.
 */
export const zonedClock: PluginFunc = (_, { prototype }) => {
  const clock = prototype as Inner;
  const { parse, toDate, add } = clock;
  Object.assign(clock, {
    parse(this: Inner, config: Parameters<Inner['parse']>[0]) {
      // A copy of another date, and a text without a time zone, already have the local time of the date's zone. For all
      // other values, the zone's offset is added below.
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
    // dayjs itself passes an argument when it needs the local time of the date's zone, and not the moment.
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
      // Hours are real time, even if the clock changes to or from summer time in between.
      return clockIn(this.$x.zone!, this.valueOf() + later.$d.getTime() - this.$d.getTime());
    },
  });
};

/** A date in the given time zone. `moment` is in milliseconds since 1970. */
export function clockIn(zone: string, moment: number): Dayjs {
  return showing(moment + offsetAt(zone, moment), zone);
}

/** A date in the time zone of another date. `moment` is in milliseconds since 1970. */
export const onClockOf = (other: Dayjs, moment: number): Dayjs => clockIn((other as Inner).$x.zone!, moment);

/** Keeps the day and the time of day of `other`, but changes the time zone: 2 pm becomes 2 pm in `zone`. */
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

/** Milliseconds by which the clocks of a zone are ahead of UTC at a moment. */
function offsetAt(zone: string, moment: number): number {
  if (zone === HOME_ZONE && moment >= settled) return 8 * 3_600_000;
  if (Number.isNaN(moment)) return 0;
  // Clocks only change at full quarters of an hour, and reading an offset is slow, so each quarter is cached.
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
