import { isoDateToAbbreviatedMonthAndYear, isoDateToMonthAbbreviationAndDay, parseISODate } from '@common/lib/dates';
import type { Maybe } from '@common/lib/guards';
import type { ChartData } from './blockDefinitions';

interface NamedCategory {
  name: string;
  icon?: Maybe<string>;
}

export const ISO_DAY = /^\d{4}-\d{2}-\d{2}$/;
const SHORT_LENGTH = 10;

/** A day reads "Mar 2". Any other label stays as it is, or is cut for an axis. */
function formatXAxis(label: string, isCut: boolean) {
  if (ISO_DAY.test(label)) return isoDateToMonthAbbreviationAndDay(label);
  const characters = Array.from(label);
  return isCut && characters.length > SHORT_LENGTH ? `${characters.slice(0, SHORT_LENGTH).join('')}…` : label;
}

/** Whether at least half of the points are named after the household's categories. */
export function getIsCategoryChart(points: ChartData['chartData'], categories: readonly NamedCategory[]) {
  const names = new Set(categories.map(({ name }) => name));
  return points.length > 0 && points.filter(({ label }) => names.has(label)).length * 2 >= points.length;
}

/** A category shows its emoji, in the long form with its name. */
export function formatXAxisWithCategory(
  label: string,
  isCategoryChart: boolean,
  categories: readonly NamedCategory[],
  isShort = false,
) {
  const category = isCategoryChart ? categories.find(({ name }) => name === label) : undefined;
  if (category?.icon) return isShort ? category.icon : `${category.icon} ${category.name}`;
  return formatXAxis(label, isShort);
}

const LONG_SPAN_DAYS = 300;

/** Writes a line's days as months with their year, where the line is so long that "Dec 27" could be either end. */
export function formatLongSpan(points: ChartData['chartData']) {
  const [first, last] = [points[0]?.label ?? '', points.at(-1)?.label ?? ''];
  if (!ISO_DAY.test(first) || !ISO_DAY.test(last)) return undefined;
  const days = parseISODate(last).diff(parseISODate(first), 'days').days;
  return days > LONG_SPAN_DAYS ? isoDateToAbbreviatedMonthAndYear : undefined;
}
