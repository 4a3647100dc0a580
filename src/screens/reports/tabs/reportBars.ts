import { groupBy, orderBy, sortBy } from 'es-toolkit';
import { getTodayISODate } from '@common/lib/dates';
import { sumCurrencyAmounts } from '@common/lib/money';
import { DEFAULT_MAX_VISIBLE_ENTITIES, type ReportsGroupDetail } from './adaptReportsData';
import { resolveReportsEntity, type ReportEntity } from './reportEntities';

export const OTHER_SERIES_ID = '__other__';
export const OTHER_SERIES_LABEL = 'Everything else';

export type ReportsBarSeries = ReportEntity;

export interface ReportsBarRow {
  /** The bar's first day. */
  date: string;
  total: number;
  /** The amount of each series that has one. */
  amounts: Partial<Record<string, number>>;
}

const sumTotals = (groups: readonly { total: number }[]) => sumCurrencyAmounts(groups.map(({ total }) => total));

/** One series for each of the largest entities and one for the rest, and a bar for each period, oldest first. */
export function makeReportBars(groups: readonly ReportsGroupDetail[]): {
  data: ReportsBarRow[];
  series: ReportsBarSeries[];
} {
  const dated = groups.flatMap(({ date, entities, total }) => {
    const entity = resolveReportsEntity(entities);
    return date && entity ? [{ date, entity, total }] : [];
  });

  const ranked = orderBy(
    Object.values(groupBy(dated, ({ entity }) => entity.id)).map((rows) => ({ rows, total: sumTotals(rows) })),
    ['total'],
    ['desc'],
  ).flatMap(({ rows: [first] }) => first?.entity ?? []);
  const named = ranked.slice(0, DEFAULT_MAX_VISIBLE_ENTITIES);
  const namedIds = new Set(named.map(({ id }) => id));
  const other = ranked.length > named.length ? [{ id: OTHER_SERIES_ID, label: OTHER_SERIES_LABEL }] : [];

  const today = getTodayISODate();
  const data = Object.entries(groupBy(dated, ({ date }) => date))
    .map(([date, rows]) => {
      const bySeries = groupBy(rows, ({ entity }) => (namedIds.has(entity.id) ? entity.id : OTHER_SERIES_ID));
      const amounts = Object.fromEntries(Object.entries(bySeries).map(([id, list]) => [id, sumTotals(list)]));
      return { date, total: sumTotals(rows), amounts };
    })
    // A range such as "This year" has empty periods to come, which would fill the visible end of the chart.
    .filter(({ date, total }) => date <= today || total !== 0);

  return { data: sortBy(data, ['date']), series: [...named, ...other] };
}
