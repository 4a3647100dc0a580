/*
 * Puts the open doubts about a statement file to the user as radio questions, each built around a
 * cell or amount found in its lines. Doubts decides what is asked, answered decides whether a
 * selection shows, and reading holds the current values. An answer goes to onAnswer as the doubt
 * with the changed part of the reading. The parent passes the new reading back, from which the
 * examples are found again.
 */
import { minBy, partition, range } from 'es-toolkit';
import { DateTime } from 'luxon';
import { View } from 'react-native';
import { RadioList } from '@/components/forms/RadioList';
import { RowGroup } from '@/components/forms/RowGroup';
import { QelText } from '@/components/qel/QelText';
import { formatISODate } from '@common/lib/dates';
import { findDecimalSigns, readCents, type DecimalSign } from '@common/rules/statements/amounts';
import { createCurrencyFinder } from '@common/rules/statements/currencies';
import { findDayOrders, readDay, type DayOrder } from '@common/rules/statements/days';
import { createMoneyReader } from '@common/rules/statements/money';
import type { Doubt, Reading } from '@common/rules/statements/reading';
import type { Line } from '@common/rules/statements/table';

/** So many may somebody's own list be old that names no years. */
const YEARS = 5;

interface Props {
  doubts: readonly Doubt[];
  answered: readonly Doubt[];
  reading: Reading;
  lines: readonly Line[];
  onAnswer: (doubt: Doubt, change: Partial<Reading>) => void;
}

interface Question<Value> {
  text: string;
  value: Value | undefined;
  options: { title: string; legend?: string; value: Value }[];
  onChange: (value: Value) => void;
}

/**
 * The comma in the type parameter keeps TSX from taking it for a JSX tag.
 */
export const Choice = <Value,>({ text, value, options, onChange }: Question<Value>) => (
  <View className="gap-xs">
    <QelText weight="medium">{text}</QelText>
    <RadioList
      aria-label={text}
      options={options.map(({ title, ...option }) => ({ ...option, label: title }))}
      value={value}
      onChange={onChange}
    />
  </View>
);

/**
 * Drops the sign, since the questions ask for the direction in words: -123450 gives "1,234.50".
 * Missing cents give "0.00".
 */
const formatAmount = (cents = 0) => (Math.abs(cents) / 100).toLocaleString('en-US', { minimumFractionDigits: 2 });

/** The first amount that isn't in dollars, with the file's own name for its currency. */
function findForeignAmount({ columns, headingCurrencies, decimal }: Reading, lines: readonly Line[]) {
  const findCurrency = createCurrencyFinder(columns, headingCurrencies);
  for (const { cells } of lines) {
    const currency = findCurrency(cells);
    if (!currency) continue;
    // A field without a column falls back to index -1, where an array has no cell, so its text is
    // undefined and then read as empty.
    const texts = [columns.amount, columns.debit, columns.credit, columns.balance].map((column = -1) => cells[column]);
    // Takes the first amount that is neither unreadable nor zero, in the order amount, debit,
    // credit, balance. A row with a debit of 0 and a credit of 12.50 thus gives 12.50.
    return { currency, amount: formatAmount(texts.map((text = '') => readCents(text, decimal)).find(Boolean)) };
  }
  return undefined;
}

/** So many rows are enough to find an example in. */
const COMPARED_ROWS = 200;

/**
 * An amount of which the row itself doesn't say which way it went, as if the file weren't reversed: a purchase, if possible. Of
 * what a card was paid with, one may say that it was spent.
 */
export function findMoved(reading: Reading, lines: readonly Line[]) {
  const { merchant, statement } = reading.columns;
  const readMoney = createMoneyReader(reading);
  const moved: { cents: number; name?: string }[] = [];
  for (const line of lines) {
    const money = readMoney(line);
    // Rows without readable money, with zero, or whose direction is already told can't help to
    // settle the question.
    if (!money?.cents || money.isTold) continue;
    const name = [merchant, statement].map((column = -1) => line.cells[column]?.trim()).find(Boolean);
    // push returns the new length, so the loop ends once 200 usable rows are gathered, however
    // many were skipped on the way.
    if (moved.push({ cents: money.cents, name }) === COMPARED_ROWS) break;
  }
  const [ins, outs] = partition(moved, ({ cents }) => cents > 0);
  // With as many in as out, neither side stands out as the purchases, so the smallest amount is
  // taken: of 2000 and -450 cents, it is -450. With no rows at all this gives undefined, and the
  // question isn't asked.
  if (ins.length === outs.length) return minBy(moved, ({ cents }) => Math.abs(cents));
  // The larger group is taken for the purchases, and its first row in file order is the example:
  // -2000, 500, -450 gives -2000.
  return (ins.length > outs.length ? ins : outs)[0];
}

/** Asks what the file itself doesn't tell, by an example from it. */
export function Questions({ doubts, answered, reading, lines, onAnswer }: Props) {
  const { columns, dayOrder, decimal, lastDay } = reading;
  const today = DateTime.now();
  const thisYear = today.year;
  // Goes through the columns in the given order and each from top to bottom. Empty cells are
  // passed over before fits sees them, and a field without a column adds none.
  const findCell = (from: readonly (number | undefined)[], fits: (cell: string) => boolean) =>
    from
      .flatMap((column) => (column === undefined ? [] : lines.map(({ cells }) => cells[column]?.trim() ?? '')))
      .find((cell) => cell && fits(cell));
  // The reading may already hold a value while the doubt is open. It isn't preselected, so that
  // nobody takes it for an answer of their own.
  const valueOf = <Value,>(doubt: Doubt, value: Value) => (answered.includes(doubt) ? value : undefined);

  // Only a cell that can be read in more than one day order makes a useful example. If there is
  // none, the question is left out.
  const date = findCell([columns.date], (cell) => findDayOrders([cell], thisYear).length > 1);
  // The cell that reads as the last day under the current day order. As another order may point to
  // another cell, the year is asked only once a doubt about the order has been answered.
  const newest = findCell([columns.date], (cell) => readDay(cell, dayOrder, thisYear, lastDay) === lastDay);
  // Counts down from this year, so 2025 gives 2025 to 2021, and reads the newest cell anew with
  // the end of each year as its last day.
  const years = range(thisYear, thisYear - YEARS, -1).flatMap((year) => {
    const day = readDay(newest ?? '', dayOrder, thisYear, `${year}-12-31`);
    // ISO dates sort as text in the order of time. Days still to come are not offered: if the cell
    // reads as 2025-12-20 and today is 2025-03-10, the choices begin with 2024. The value is the
    // full day, which becomes lastDay.
    return day && day <= today.toISODate() ? { title: String(year), value: day } : [];
  });
  const amountColumns = [columns.amount, columns.debit, columns.credit, columns.balance];
  const amount = findCell(amountColumns, (cell) => findDecimalSigns([cell]).length > 1);
  // The sign of this amount gives the answers their meaning. With 1250 cents, "Spent" contradicts
  // the plus sign and sets isReversed to true, while "Received" sets it to false; with -1250 it is
  // the other way round.
  const moved = doubts.includes('isReversed') ? findMoved(reading, lines) : undefined;
  const foreign = doubts.includes('takesForeign') && findForeignAmount(reading, lines);

  return (
    <RowGroup title={doubts.length > 1 ? 'Questions' : 'One question'}>
      <View className="gap-default px-xl pt-default pb-xs">
        {foreign && (
          <Choice<boolean>
            text={`Some amounts are in ${foreign.currency}, such as ${foreign.amount}. What should happen to them?`}
            value={valueOf('takesForeign', reading.takesForeign)}
            options={[
              { title: `Keep the number, as $${foreign.amount}`, value: true },
              { title: 'Leave them out', value: false },
            ]}
            onChange={(takesForeign) => onAnswer('takesForeign', { takesForeign })}
          />
        )}
        {doubts.includes('dayOrder') && date && (
          <Choice<DayOrder>
            text={`Which day is ${date}?`}
            value={valueOf('dayOrder', reading.dayOrder)}
            options={findDayOrders([date], thisYear).map((value) => ({
              value,
              title: formatISODate(readDay(date, value, thisYear) ?? '', 'DD'),
            }))}
            onChange={(dayOrder) => onAnswer('dayOrder', { dayOrder })}
          />
        )}
        {doubts.includes('lastDay') && (!doubts.includes('dayOrder') || answered.includes('dayOrder')) && (
          <Choice<string>
            text={`In which year was ${newest}?`}
            value={valueOf('lastDay', lastDay)}
            options={years}
            onChange={(day) => onAnswer('lastDay', { lastDay: day })}
          />
        )}
        {doubts.includes('decimal') && amount && (
          <Choice<DecimalSign>
            text={`How much is ${amount}?`}
            value={valueOf('decimal', decimal)}
            options={findDecimalSigns([amount]).map((value) => ({
              value,
              title: formatAmount(readCents(amount, value)),
            }))}
            onChange={(sign) => onAnswer('decimal', { decimal: sign })}
          />
        )}
        {moved && (
          <Choice<boolean>
            text={`${formatAmount(moved.cents)} for ${moved.name || 'this row'}: was that spent or received?`}
            value={valueOf('isReversed', reading.isReversed)}
            options={[
              { title: 'Spent', value: moved.cents > 0 },
              { title: 'Received', value: moved.cents < 0 },
            ]}
            onChange={(isReversed) => onAnswer('isReversed', { isReversed })}
          />
        )}
      </View>
    </RowGroup>
  );
}
