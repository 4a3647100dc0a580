/*
 * Covers the texts, sort orders and form conversions for recurring payments. The clock is frozen
 * for each test, because several of the texts depend on the current time. Most cases sit on a
 * boundary: midnight against mid-afternoon, a sync time just passed, a zero amount, a missing date
 * or status.
 */
import { getRecurrenceFields, getBillFormValues } from './accountBill';
import {
  formatNextPaymentDateWithDaysAgo,
  getMonthTitleWithPreposition,
  getSearchDisabledTooltipText,
} from './dateTexts';
import { USE_STATEMENT_DUE_DATE_VALUE } from '../../rules/recurring';
import { formatDueDate } from './dueDates';
import { getFrequencyLabel } from './frequencies';
import {
  getRecurringCalendarDotStatus,
  sortGroupsByStatus,
  sortItems,
  sortStreamsByGroupBy,
  type RecurringDotInput,
} from './lists';
import { getAmountWithSign, splitActiveCanceledItems } from './streams';
import { parseISODate } from '../dates';

// March 5, 2025, 15:00 local time; months count from 0 here. The expected texts below depend on
// this moment.
beforeEach(() => jest.useFakeTimers({ now: new Date(2025, 2, 5, 15) }));
afterEach(() => jest.useRealTimers());

test.each([
  ['2025-03-05', 'Today'],
  ['2025-03-06', '1 day'],
  ['2025-03-04', '1 day ago'],
])('the payment of %s is due: %s', (date, label) => {
  expect(formatNextPaymentDateWithDaysAgo(date)?.daysUntilNextPaymentLabel).toBe(label);
});

// A next sync one minute ago no longer blocks a search. One in 30 seconds does, and the half
// minute is rounded up to 1. The last sync at 14:00 gives the 60 minutes.
test.each([
  [undefined, undefined],
  [new Date(2025, 2, 5, 14, 59), undefined],
  [new Date(2025, 2, 5, 15, 0, 30), 'Last synced 60 minutes ago. Please wait 1 minute before trying again.'],
])('until %s a new search waits: %s', (nextAt, text) => {
  expect(getSearchDisabledTooltipText(new Date(2025, 2, 5, 14).toISOString(), nextAt?.toISOString())).toBe(text);
});

// The same month of another year must not read as "this month".
test.each([
  ['2025-03-01', 'this month'],
  ['2024-03-01', 'in March 2024'],
])('%s is %s', (month, words) => {
  expect(getMonthTitleWithPreposition(parseISODate(month))).toBe(words);
});

/**
 * The two bases differ only in the liability account, which decides whether completion or the
 * amount difference counts.
 */
const BILL = { isMissed: false, isPast: true, isCompleted: false, hasCreditReportLiabilityAccount: true };
const CHARGE = { ...BILL, hasCreditReportLiabilityAccount: false };

// The first row shows missed winning over completed. The fourth shows that a bill ignores its
// amount difference and stays unpaid until it is completed.
test.each<[RecurringDotInput, string]>([
  [{ ...CHARGE, isMissed: true, isCompleted: true }, 'missed'],
  [{ ...CHARGE, amountDiff: -1 }, 'partial'],
  [{ ...CHARGE, amountDiff: 0 }, 'completed'],
  [{ ...BILL, amountDiff: 5 }, 'unpaid'],
  [{ ...BILL, isCompleted: true }, 'completed'],
  [{ ...BILL, isPast: false }, 'upcoming'],
])('%j gets the dot "%s"', (item, status) => {
  expect(getRecurringCalendarDotStatus(item)).toBe(status);
});

test('lists have their order', () => {
  const item = (date: string, name: string) => ({ date, stream: { name } });
  // The date decides before the name, so the "a" of March 2 comes last although its name sorts
  // first.
  expect(sortItems([item('2025-03-02', 'a'), item('2025-03-01', 'b'), item('2025-03-01', 'A')])).toEqual([
    item('2025-03-01', 'A'),
    item('2025-03-01', 'b'),
    item('2025-03-02', 'a'),
  ]);

  const groups = ['completed', 'upcoming', 'overdue'].map((status) => ({ groupBy: { status } }));
  // The input is in exactly the opposite order, so the result has to be its reverse.
  expect(sortGroupsByStatus(groups)).toEqual([...groups].reverse());

  const streams = [
    { stream: { name: 'Tax', frequency: 'yearly' }, nextForecastedTransaction: { date: '2025-03-06' } },
    { stream: { name: 'Gym', frequency: 'monthly' }, nextForecastedTransaction: null },
    { stream: { name: 'Rent', frequency: 'monthly' }, nextForecastedTransaction: { date: '2025-04-01' } },
  ];
  const order = (groupBy?: string) => sortStreamsByGroupBy(streams, groupBy).map(({ stream }) => stream.name);
  // Gym has no next payment and therefore goes last.
  expect(order()).toEqual(['Tax', 'Rent', 'Gym']);
  // Monthly comes before yearly although Tax is due soonest; within monthly, Rent has a date and
  // Gym has none.
  expect(order('frequency')).toEqual(['Rent', 'Gym', 'Tax']);
});

test('a stream that does not say whether it is active is in neither list', () => {
  const [active, canceled, unknown] = [true, false, undefined].map((isActive) => ({ stream: { isActive } }));
  expect(splitActiveCanceledItems([active!, canceled!, unknown!])).toEqual({ active: [active], canceled: [canceled] });
});

// The type alone sets the sign, so -12 entered as income becomes 12. `toBe` tells 0 from -0, so
// the third row also proves that a zero expense is not negated.
test.each([
  [12, 'expense', -12],
  [-12, 'income', 12],
  [0, 'expense', 0],
  [undefined, 'expense', undefined],
])('%s of an %s is sent as %s', (amount, type, signed) => {
  expect(getAmountWithSign(amount, type)).toBe(signed);
});

// A chosen day beats the statement's day, while the statement value and a missing choice both fall
// back to it. The 11 checks that teens take "th" and not "st".
test.each([
  ['22', 3, '22nd of the month'],
  [USE_STATEMENT_DUE_DATE_VALUE, 3, '3rd of the month (synced)'],
  [undefined, 11, '11th of the month (synced)'],
])('the due day %s reads, with a statement of day %d, %s', (day, statementDay, text) => {
  expect(formatDueDate(day, statementDay)).toBe(text);
});

// The known key gets its label; the other only gets a capital letter.
test('an unknown frequency is shown as it is', () => {
  expect([getFrequencyLabel('four_month'), getFrequencyLabel('hourly')]).toEqual(['Every 4 months', 'Hourly']);
});

test('the bill of an account goes into its form and back', () => {
  // A null day has to arrive in the form as the statement value.
  const values = getBillFormValues({
    id: '1',
    isActive: true,
    dayOfTheMonth: null,
    defaultPaymentAccount: { id: '2' },
  });
  expect(values).toMatchObject({ dayOfTheMonth: USE_STATEMENT_DUE_DATE_VALUE, isActive: 'active' });
  // `toEqual` would fail on a leftover `streamId`, so this also proves that the id is dropped. It
  // does not tell an undefined category from an absent one.
  expect(getRecurrenceFields({ ...values!, dayOfTheMonth: '7', isActive: 'canceled' })).toEqual({
    dayOfTheMonth: '7',
    isActive: false,
    defaultPaymentAccountId: '2',
    defaultPaymentCategoryId: undefined,
  });
});
