import { isKnownIn, listWhole, type Time } from '../../../../coverage/rule.ts';
import { useTool } from '../../../tools/defineTool.ts';
import { findTransactions } from '../../../tools/findTransactions.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import { UNITS } from '../../calendarWords.ts';
import { tellSeries, type Span } from '../../overTime.ts';
import { describePeriod, listSpans, parse, pastYear, usualYear, whole, type Period } from '../../periods.ts';
import { findUsual, readUsual, toRecords } from '../../records.ts';
import { compose, countOf, judgeSum, listAmounts } from '../../sentences.ts';
import { SHOWN_ROWS, tellOfNothing, toSearch, toSpan, toWords, type MoneyAsk } from './side.ts';

const DAYS_IN: Partial<Record<string, number>> = { day: 1, week: 7, year: 365 };

/** "What's my average coffee purchase?", "How much is that a week?" */
async function tellOfOne(ask: MoneyAsk) {
  const { kind, filters, periods, today, runTool } = ask;
  const { tell, title } = toWords(ask);
  const asked = periods[0] ?? pastYear(today);
  const days = DAYS_IN[ask.by ?? ''];
  const read = async (span: Period) => (await useTool(runTool, sumMoney, { ...filters, ...toSpan(span), kind })).data;
  // What is paid at a time is known of any account.
  const { period, data } = days ? await readUsual(asked, read, today) : { period: asked, data: await read(asked) };
  const { total, recordsBegin = today } = data;
  if (total.count === 0) return tellOfNothing(ask, period);
  const [, startDate] = [period.startDate ?? '', recordsBegin].sort();
  const span = toSpan(period);
  const payments = { ...toSearch(ask), ...span, isByVisit: true, limit: 0 };
  const count = days
    ? listSpans({ ...period, startDate }, 'day', today).length / days
    : (await useTool(runTool, findTransactions, payments)).data.count;
  const amount = Math.round((total[kind] * 100) / count) / 100;
  const [verdict, distance] = judgeSum(amount, ask.sumLimits);
  const say = (each: number) => tell(each, days ? ` a ${ask.by}` : ' at a time on average');
  const when = describePeriod(period, today) + (days ? '' : `, in ${countOf(count, 'payment')}`);
  return {
    ...compose(title, [verdict, `${say(amount)} ${when}.`, distance]),
    figure: { amount, say, when, isCost: kind === 'spending' },
  };
}

/** What a month is made of, as far as it is over: "Where does our money go every month?" */
async function tellParts({ kind, count, filters, runTool }: MoneyAsk, spans: Span[]) {
  const known = spans.filter(({ isWhole }) => isWhole);
  if (kind === 'saved' || known.length === 0) return undefined;
  const span = { startDate: known[0]?.startDate, endDate: known.at(-1)?.endDate };
  const { rows } = (await useTool(runTool, sumMoney, { ...filters, ...span, kind, by: 'category' })).data;
  return `The largest parts are ${listAmounts(rows.slice(0, count ?? SHOWN_ROWS), (row) => row[kind] / known.length)}.`;
}

/** "Which month was the dearest?", "Months with more than $700 on groceries", "a week on average" */
export async function tellByTime(ask: MoneyAsk): Promise<Answer | undefined> {
  const { kind, periods, today, runTool } = ask;
  const { minAmount: _, maxAmount: __, ...filters } = ask.filters;
  const isAverage = ask.tell === 'average';
  // What a month came to is spread over all of its days, and not over its whole weeks.
  if (isAverage && DAYS_IN[ask.by ?? '']) return tellOfOne(ask);
  // A typical weekend is one of each week.
  const unit = UNITS.find((each) => each === ask.by) ?? (filters.days ? 'week' : 'month');
  const [asked] = periods;
  const first = whole(parse(asked?.startDate ?? today), unit);
  // A few days have no average month, and this one isn't over.
  if (isAverage && asked && (asked.endDate ?? today) < first.endDate) return undefined;
  const isOfAll = ask.all ?? (unit === 'year' || (ask.order && unit === 'month'));
  const usual = isOfAll ? {} : usualYear(today);
  const period = (isAverage && first.endDate >= today ? pastYear(today) : asked) ?? usual;
  const { startDate, endDate = today } = period;
  const { data, blocks } = await useTool(runTool, sumMoney, {
    ...filters,
    startDate: startDate && whole(parse(startDate), unit).startDate,
    endDate: startDate && whole(parse(endDate), unit).endDate,
    kind,
    by: unit,
  });
  const { total, rows, recordsBegin = today } = data;
  const { known, gap } = findUsual(toRecords(period, data, today), today);
  if (total.count === 0) return tellOfNothing(ask, period);
  const { title, phrase, tell: say } = toWords({ ...ask, limits: undefined });
  const sums = new Map(rows.map((row) => [row.id, row[kind]]));
  const [, begin = today] = [startDate ?? '', recordsBegin].sort();
  const all = listSpans({ startDate: begin, endDate }, unit, today);
  // A week that lies partly within November isn't one of it, while an average of three months is of whole ones.
  const isWithin = (span: Time) => unit !== 'week' || (span.startDate >= begin && span.endDate <= endDate);
  const ended = all.filter((span) => span.endDate < today && isWithin(span));
  const isWhole = new Set(listWhole(known, ended));
  const spans = all.map((span) => ({ ...span, amount: sums.get(span.startDate) ?? 0, isWhole: isWhole.has(span) }));
  const search = { ...toSearch({ ...ask, filters }), orderBy: 'amount' } as const;
  return tellSeries(
    ask,
    {
      parts: ask.matches.length === 0 && (isAverage || !ask.order) ? await tellParts(ask, spans) : undefined,
      subject: title,
      unit,
      spans,
      figure: { say, isCost: kind === 'spending' },
      period,
      phrase,
      note: gap && `${gap}.`,
      isAwaited: !isKnownIn(known, { startDate: whole(parse(today), unit).startDate, endDate: today }),
      blocks,
      show: async (span) => (await useTool(runTool, findTransactions, { ...search, ...toSpan(span) })).blocks,
    },
    today,
  );
}

/** Without a unit, the average is that of a month. */
export const average = (ask: MoneyAsk) =>
  ask.by === 'payment' || ask.only.includes('bills') ? tellOfOne(ask) : tellByTime(ask);
