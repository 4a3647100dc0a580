import { toDayNumber } from '../accounts/days.ts';
import { daysApart, listOccurrences, type Schedule } from './occurrences.ts';
import { pairPayments } from './pairing.ts';
import { usualAmount } from './rhythm.ts';
import { replaceTerms, type Termed, type Terms } from './terms.ts';

type Paid = ReturnType<typeof pairPayments>;

/** A stream whose terms follow its payments, but for an amount or a day that a member typed. */
export type Taught = Termed & { isAmountTyped: boolean; isDayTyped: boolean };

/** Payments in a row that no longer come to the fixed amount, before it counts as an estimate. */
const UNSETTLED_PAYMENTS = 3;

const [SUNDAY, MONDAY, FRIDAY, SATURDAY] = [0, 1, 5, 6];
const isOn = (weekdays: number[], day: string) => weekdays.includes(new Date(day).getUTCDay());

/** Whether a payment came on the workday before or after its weekend. */
const isPutOff = ({ due, date }: { due: string; date: string }) =>
  isOn([SATURDAY, SUNDAY], due) && isOn([MONDAY, FRIDAY], date) && Math.abs(toDayNumber(due) - toDayNumber(date)) <= 2;

function learnAmount({ cents, isApproximate }: Terms, paid: Paid): Partial<Terms> {
  const amounts = paid.map(({ payment }) => payment);
  const usual = usualAmount(amounts);
  const latest = amounts.slice(-UNSETTLED_PAYMENTS);
  const isUnsettled = latest.length === UNSETTLED_PAYMENTS && latest.every((payment) => payment.cents !== cents);
  return !usual.isApproximate || isApproximate || isUnsettled ? usual : {};
}

/** The day on which the last two payments came, if both left theirs for it. */
function learnDay({ frequency, baseDate, dayOfTheMonth }: Terms, paid: Paid): Partial<Terms> {
  const [before, last] = paid.slice(-2).map(({ due, payment: { date } }) => ({ due, date }));
  if (!before || !last || frequency.startsWith('semimonthly')) return {};
  const expects = (schedule: Schedule, day: string) => listOccurrences(schedule, day, day).length > 0;
  const isAlike = expects({ frequency, baseDate: before.date }, last.date);
  const hasLeft = before.due !== before.date && !expects({ frequency, baseDate, dayOfTheMonth }, last.date);
  const isByWeekends = !daysApart(frequency) && isPutOff(before) && isPutOff(last);
  return isAlike && hasLeft && !isByWeekends ? { baseDate: before.date, dayOfTheMonth: null } : {};
}

/** What the latest payments change for those to come; undefined while they are as expected. */
export function learnTerms(stream: Taught, paid: Paid) {
  const last = paid.at(-1);
  if (!last || paid.length < 2) return undefined;
  const lastDay = last.due > last.payment.date ? last.due : last.payment.date;
  // Older payments have nothing new to say once later ones are gone, as with their account.
  if (lastDay < (stream.earlierTerms.at(-1)?.lastDay ?? '')) return undefined;
  const learned = {
    ...(stream.isAmountTyped ? {} : learnAmount(stream, paid)),
    ...(stream.isDayTyped ? {} : learnDay(stream, paid)),
  };
  const isNew = Object.entries(learned).some(([name, value]) => stream[name as keyof Terms] !== value);
  return isNew ? replaceTerms(stream, learned, lastDay) : undefined;
}
