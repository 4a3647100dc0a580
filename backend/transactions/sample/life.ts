import { daysBetween, fromDayNumber, toDayNumber } from '../../accounts/days.ts';
import type { Sample } from '../../frame/feature.ts';
import type { Random } from '../../frame/random.ts';
import { draftPurchase, purchasesPerMonth, type Draft } from './drafts.ts';
import { BILLS, HABITS, SELDOM_SHOPS, type Bill, type Role } from './habits.ts';

export interface Day {
  date: string;
  daysAgo: number;
  drafts: Draft[];
}

const DAYS_PER_MONTH = 30.4;
const CARD_PAYMENT_DAY = 20;
const RISE_DAYS_AGO = 130;
const USUAL_PURCHASES_PER_DAY = purchasesPerMonth(HABITS) / DAYS_PER_MONTH;

const SELDOM_SHARE = 0.2;

/** The share of the pay that goes on everyday purchases, and so has to grow with them. */
const EVERYDAY_SHARE_OF_PAY = 0.355;

const event = (merchant: string, category: Draft['category'], cents: number, more?: Partial<Draft>): Draft => ({
  role: 'ownerCard',
  merchant,
  category,
  cents,
  ...more,
});

/** By days ago, so that the first pages always hold one of each kind of transaction. */
const RECENT_EVENTS: Record<number, Draft> = {
  2: event('Harbor Street Kiosk', 'uncategorized', -1850),
  3: event('Bulk Barrel', 'groceries', -18_432, { splitOff: { category: 'household_supplies', cents: -6210 } }),
  4: event('The Copper Kettle', 'restaurants', -8640, { notes: 'Team lunch, expense report sent', tag: 'Reimburse' }),
  5: event('Riverside Playhouse', 'gifts', -12_000, { notes: 'Surprise for Sam', isHidden: true }),
  6: event('Thread & Timber', 'clothing', 4800, { notes: 'Returned the jacket', role: 'partnerCard' }),
};

/** By month and day, every year. */
const YEARLY_EVENTS: Record<string, Draft> = {
  '04-22': event('State Tax Refund', 'other_income', 84_200, { role: 'checking', tag: 'Tax' }),
  '05-14': event('Bluebird Air', 'travel', -96_840, { notes: 'Flights for the summer trip', tag: 'Vacation' }),
  '07-18': event('Driftwood Inn', 'travel', -124_500, { tag: 'Vacation', role: 'partnerCard' }),
  '07-19': event('The Salty Gull', 'restaurants', -11_275, { tag: 'Vacation' }),
  '10-11': event('Pinecone Cabins', 'travel', -43_800, { tag: 'Vacation' }),
  '12-12': event('Parcel & Post', 'gifts', -38_620, { splitOff: { category: 'shopping', cents: -7499 } }),
};

const withCounterpart = (draft: Draft, to?: Role) =>
  to ? [draft, { ...draft, role: to, cents: -draft.cents }] : [draft];

function draftBill(random: Random, bill: Bill, busyness: number, daysAgo: number) {
  const { merchant, category, role, tag, to, isSideline, formerly } = bill;
  const dollars = daysAgo > RISE_DAYS_AGO && formerly ? formerly : bill.dollars;
  const cents = Array.isArray(dollars) ? random.int(dollars[0] * 100, dollars[1] * 100) : dollars * 100;
  const factor = category === 'paychecks' ? 1 + (busyness - 1) * EVERYDAY_SHARE_OF_PAY : 1;
  const draft = { role, merchant, category, cents: Math.round(cents * factor), tag, isSideline, isRecurring: true };
  return withCounterpart(draft, to);
}

const isDue = ({ dayOfMonth, months }: Bill, date: string) =>
  dayOfMonth === Number(date.slice(8)) && (months?.includes(Number(date.slice(5, 7))) ?? true);

/** One more day of that life, as it goes on for a household that is left alone. The cards' banks know what is paid to them. */
export function draftNextDay(random: Random, date: string): Draft[] {
  const yearly = YEARLY_EVENTS[date.slice(5)];
  const count = Math.floor(USUAL_PURCHASES_PER_DAY) + (random.chance(USUAL_PURCHASES_PER_DAY % 1) ? 1 : 0);
  return [
    ...BILLS.filter((bill) => isDue(bill, date)).flatMap((bill) => draftBill(random, bill, 1, 0)),
    ...(yearly ? [yearly] : []),
    ...Array.from({ length: count }, () => draftPurchase(random)),
  ];
}

/** Each card's spending of one month is paid off in the next. */
function addCardPayments(days: Day[]) {
  for (const card of ['ownerCard', 'partnerCard'] as const) {
    let [due, spent] = [0, 0];
    for (const { date, drafts } of days) {
      const dayOfMonth = Number(date.slice(8));
      if (dayOfMonth === 1) [due, spent] = [spent, 0];
      spent += drafts.reduce((sum, { role, cents }) => sum + (role === card ? cents : 0), 0);
      if (dayOfMonth === CARD_PAYMENT_DAY && due < 0) {
        drafts.push(...withCounterpart(event('Card Payment', 'credit_card_payment', due, { role: 'checking' }), card));
      }
    }
  }
}

/** Drops the oldest until exactly this many rows are left to list, where a split counts as its two parts. */
function keepNewest(days: Day[], wanted: number) {
  let room = wanted;
  for (const day of days.toReversed()) {
    day.drafts = day.drafts.filter(({ splitOff }) => {
      const rows = splitOff ? 2 : 1;
      if (rows > room) return false;
      room -= rows;
      return true;
    });
  }
}

/** The household's days, oldest first. A large wanted number makes them busier, a small one makes them fewer. */
export function draftLife({ random, from, today, transactions: wanted }: Sample): Day[] {
  const dates = daysBetween(toDayNumber(from), toDayNumber(today)).map(fromDayNumber);
  const dueCount = dates.reduce((sum, date) => sum + BILLS.filter((bill) => isDue(bill, date)).length, 0);
  const usualCount = Math.round(dates.length * USUAL_PURCHASES_PER_DAY);
  const purchaseCount = Math.max(usualCount, (wanted ?? 0) - dueCount);

  const days = dates.map((date, index) => {
    const daysAgo = dates.length - 1 - index;
    const bills = BILLS.filter((bill) => isDue(bill, date));
    const drafts = [
      ...bills.flatMap((bill) => draftBill(random, bill, purchaseCount / usualCount, daysAgo)),
      ...[RECENT_EVENTS[daysAgo], YEARLY_EVENTS[date.slice(5)]].filter((draft) => draft !== undefined),
    ];
    return { date, daysAgo, drafts };
  });
  // Today always has a purchase on a card, which is still pending.
  days.at(-1)?.drafts.push(event('Little Wren Coffee', 'coffee_shops', -675));
  for (let count = 0; count < purchaseCount; count++) {
    // The day comes first: all figures of the small sample follow from the order of what chance decides.
    const { drafts } = random.pick(days);
    const purchase = draftPurchase(random);
    // Whoever buys more also comes to more shops.
    if (count >= usualCount && random.chance(SELDOM_SHARE))
      purchase.merchant = SELDOM_SHOPS.map((words) => random.pick(words)).join(' ');
    drafts.push(purchase);
  }

  addCardPayments(days);
  if (wanted !== undefined) keepNewest(days, wanted);
  return days;
}
