/** In which order a file writes the parts of a date: year, month and day. */
export const DAY_ORDERS = ['ymd', 'mdy', 'dmy'] as const;
export type DayOrder = (typeof DAY_ORDERS)[number];

const MAX_LENGTH = 40;
const FIRST_YEAR = 1970;
const YEARS_AHEAD = 10;
const YEAR_MS = 365 * 86_400_000;
/** How the names of months begin where files come from, without accents. */
const MONTHS = [
  /^(jan|ene|gen)/,
  /^(feb|fev)/,
  /^(mar|mrz|mae)/,
  /^(apr|avr|abr)/,
  /^(ma[iyj]|mag)/,
  /^(jun|juin|giu)/,
  /^(jul|juil|lug)/,
  /^(aug|aou|ago)/,
  /^(sep|set)/,
  /^(oct|okt|ott|out)/,
  /^nov/,
  /^(dec|dez|dic)/,
];

/** A time, which some files have before the day. */
const TIME = /\d{1,2}(:\d{2})+/;
const DOTTED = /^\s*\d{1,2}\.\d{1,2}\./;

/** The month that a date names, counted from 1. A day of the week stands before it: "mardi 13 janvier". */
function findMonth(text: string) {
  const words =
    text
      .normalize('NFD')
      .replace(/\p{M}/gu, '')
      .toLowerCase()
      .match(/[a-z]{3,}/g) ?? [];
  const months = words.map((word) => MONTHS.findIndex((month) => month.test(word)) + 1);
  return months.findLast((month) => month > 0);
}

/** "20260312" and "03122026" have no signs between their parts. */
const splitDigits = (digits: string, order: DayOrder) =>
  order === 'ymd'
    ? [digits.slice(0, 4), digits.slice(4, 6), digits.slice(6)]
    : [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)];

function toYear(digits: string, latest: number) {
  const year = Number(digits);
  if (digits.length > 2) return year;
  return year + 2000 <= latest ? year + 2000 : year + 1900;
}

const MONTH = String.raw`(\p{L}{3,4}|january|february|march|april|august|september|october|november|december)\.?`;
/** "9/28", "Sep 28" and "28-Sep", as spreadsheets show what somebody has typed. */
const WITHOUT_YEAR = new RegExp(String.raw`^(\d{1,2}[/-]\d{1,2}|${MONTH} \d{1,2}|\d{1,2}[. -]{1,2}${MONTH})$`, 'iu');

/**
 * The day as yyyy-MM-dd; undefined for a text that isn't one in this order. A time after it makes no difference. What names no
 * year was in the one up to `lastDay`.
 */
export function readDay(text: string, order: DayOrder, thisYear: number, lastDay = `${thisYear}-12-31`) {
  const cut = text.trim().slice(0, MAX_LENGTH);
  if (!WITHOUT_YEAR.test(cut)) return readWholeDay(cut, order, thisYear);
  const year = Number(lastDay.slice(0, 4));
  const day = readWholeDay(`${cut}/${year}`, order, thisYear);
  return day && day > lastDay ? readWholeDay(`${cut}/${year - 1}`, order, thisYear) : day;
}

function readWholeDay(cut: string, order: DayOrder, thisYear: number): string | undefined {
  const [first = '', second = '', third = ''] = cut.replace(TIME, '').match(/\d+/g) ?? [];
  const named = findMonth(cut);
  let parts: readonly string[];
  if (named) {
    const month = String(named);
    parts = first.length === 4 ? [first, month, second] : [second, month, first];
  } else if (first.length === 8) {
    const [a = '', b = '', c = ''] = splitDigits(first, order);
    parts = order === 'ymd' ? [a, b, c] : order === 'mdy' ? [c, a, b] : [c, b, a];
  } else if (first.length === 4 || order === 'ymd') {
    // Nobody writes a year of four digits first and the day after it.
    parts = first.length === 4 && order === 'ymd' ? [first, second, third] : [];
  } else {
    parts = order === 'mdy' ? [third, first, second] : [third, second, first];
  }
  const [year = '', month = '', day = ''] = parts;
  if ((year.length !== 4 && year.length !== 2) || month.length > 2 || day.length > 2 || !day) return undefined;
  const whole = toYear(year, thisYear + 1);
  if (whole < FIRST_YEAR || whole > thisYear + YEARS_AHEAD) return undefined;
  const date = new Date(Date.UTC(whole, Number(month) - 1, Number(day)));
  return date.getUTCMonth() === Number(month) - 1 && date.getUTCDate() === Number(day)
    ? date.toISOString().slice(0, 10)
    : undefined;
}

/** How many long words a date may have, such as its month and a weekday. */
const MAX_OTHER_WORDS = 2;
const DAY_START = /^((mon|tue|wed|thu|fri|sat|sun)[a-z]*,? )?(\p{L}{2,10}\.?,? ?)?\d/iu;

/** Finds the last day of a file whose dates name no year: the longest time without a payment lies after it. */
export function findLastDay(texts: readonly string[], order: DayOrder, year: number) {
  const bare = [...new Set(texts)].filter((text) => WITHOUT_YEAR.test(text));
  const days = bare.flatMap((text) => readDay(text, order, year) ?? []).sort();
  const gaps = days.map((day, index) => {
    const next = days[index + 1];
    return next ? Date.parse(next) - Date.parse(day) : Date.parse(days[0]!) + YEAR_MS - Date.parse(day);
  });
  return days[gaps.lastIndexOf(Math.max(...gaps))];
}

/** Whether a text is a day and nothing else. "Value Date: 13 Mar" isn't, and neither is "CARD 12/03 CAFE". */
export function isDay(text: string, thisYear: number) {
  if (text.length > MAX_LENGTH || !DAY_START.test(text) || /[;|\t]/.test(text)) return false;
  const words = text.match(/\p{L}{4,}/gu) ?? [];
  const isPlain = findMonth(text) === undefined ? words.length === 0 : words.length <= MAX_OTHER_WORDS;
  return isPlain && DAY_ORDERS.some((order) => readDay(text, order, thisYear) !== undefined);
}

const MANY_DAYS = 3;

/** The orders by which most of the different texts are days. There are several only where they lead to different days. */
export function findDayOrders(texts: readonly string[], thisYear: number): DayOrder[] {
  // Each day has many transactions.
  const different = [...new Set(texts)];
  const readings = DAY_ORDERS.map((order) => {
    const days = different.map((text) => readDay(text, order, thisYear));
    return { order, days, count: days.filter(Boolean).length };
  });
  const most = Math.max(...readings.map(({ count }) => count));
  let best = readings.filter(({ count }) => count === most && count > 0);
  // Nobody who writes dots between them has the month first.
  if (different.every((text) => DOTTED.test(text)))
    best = best.filter(({ order }) => order !== 'mdy' || best.length === 1);
  // Where these are days of one month, the other order makes them the same day of many months, and nobody pays on that alone.
  const inMonth = best.filter(
    ({ order, days }) => order === 'mdy' && new Set(days.map((day) => day?.slice(0, 7))).size === 1,
  );
  if (different.length >= MANY_DAYS && inMonth.length > 0) best = inMonth;
  const isSame = best.every(({ days }) => days.every((day, index) => day === best[0]?.days[index]));
  return (isSame ? best.slice(0, 1) : best).map(({ order }) => order);
}

/** Whether a file begins with its last day. */
export function areLatestFirst(texts: readonly string[], thisYear: number) {
  const [order = 'ymd'] = findDayOrders(texts, thisYear);
  const [first = '', last = ''] = [texts[0], texts.at(-1)].map((text = '') => readDay(text, order, thisYear));
  return first > last;
}
