import type { AccountFacts, Move } from './accountFacts.ts';
import { findBeginnings } from './rule.ts';

/** The last day that is known. */
const TODAY = 1000;

type Given = Partial<Omit<AccountFacts, 'moves'>> & { cents: number; moves?: Partial<Move>[] };

/** An account that holds the same from the day on which it was added until it is closed. */
function toFacts([id, { cents, addedOn = 900, closedOn = Infinity, moves = [], ...more }]: [
  string,
  Given,
]): AccountFacts {
  const days = Math.max(1, Math.min(TODAY + 1, closedOn) - addedOn);
  const told = moves.map((move) => ({ day: addedOn, cents: 0, isTransfer: true, isLone: true, ...move }));
  return {
    id,
    kind: 'brokerage',
    isManual: false,
    isCounted: true,
    addedWith: id,
    addedOn,
    firstCents: cents,
    history: { firstDay: addedOn, dailyCents: Array<number>(days).fill(cents) },
    moves: told,
    firstTransactionOn: Math.min(Infinity, ...told.map(({ day }) => day)),
    firstFileBalanceOn: Infinity,
    closedOn,
    ...more,
  };
}

const find = (accounts: Record<string, Given>) =>
  Object.fromEntries(findBeginnings(Object.entries(accounts).map(toFacts)));

const OLD = { cents: 50_000, addedOn: 300, closedOn: 950 };
const NEW = { cents: 51_000, addedOn: 960 };
const SAVINGS = { cents: 20_000, addedOn: 300, kind: 'depository' };
const MORTGAGE = { cents: -35_000, addedOn: 960, kind: 'mortgage' };
const HOUSE = { cents: 40_000, addedOn: 960, kind: 'real_estate', since: 940 };
const CAR = { cents: 3000, addedOn: 300, kind: 'vehicle', since: 200 };
const CAR_LOAN = { cents: -2000, addedOn: 960, kind: 'auto' };
const NEXT_CAR = { cents: 9000, addedOn: 960, kind: 'vehicle' };
const KEPT = { ...OLD, isManual: true };
const LINKED = { cents: 50_900, addedOn: 800, moves: [{ day: 200 }] };

test.each<[string, Record<string, Given>, Record<string, number>]>([
  ['the successor of one that was closed', { old: OLD, successor: NEW }, { successor: 950 }],
  [
    'a successor that was added before the other’s end',
    { old: OLD, successor: { ...NEW, addedOn: 940 } },
    { successor: 950 },
  ],
  [
    'the successor of one that was entered only after its end',
    { old: { ...OLD, addedOn: 960 }, successor: NEW },
    { successor: 950 },
  ],
  ['none that was added long before', { old: OLD, other: { ...NEW, addedOn: 930 } }, {}],
  ['none that came more than half a year later', { old: { ...OLD, closedOn: 750 }, other: NEW }, {}],
  ['none that has older transactions', { old: OLD, other: { ...NEW, moves: [{ day: 930 }] } }, {}],
  ['none of another kind', { old: OLD, other: { ...NEW, kind: 'depository' } }, {}],
  ['none that holds another amount', { old: OLD, other: { ...NEW, cents: 56_000 } }, {}],
  ['the nearest of several', { old: OLD, successor: NEW, other: { ...NEW, cents: 54_000 } }, { successor: 950 }],
  [
    'none where one that was there got the money',
    { old: OLD, savings: { ...SAVINGS, moves: [{ day: 300 }, { day: 955, cents: 50_000 }] }, other: NEW },
    {},
  ],
  [
    'none where the money was spent',
    { old: { ...OLD, moves: [{ day: 300 }, { day: 949, cents: -50_000, isTransfer: false }] }, other: NEW },
    {},
  ],
  [
    'several in the place of one, and nothing that lay beside them',
    {
      old: OLD,
      one: { ...NEW, cents: 35_000, addedWith: 'house' },
      other: { ...NEW, cents: 15_000, addedWith: 'house' },
      small: { ...NEW, cents: 800, addedWith: 'house' },
    },
    { one: 950, other: 950 },
  ],
  [
    'one in the place of several',
    {
      one: { ...OLD, cents: -3000, kind: 'student' },
      other: { ...OLD, cents: -6000, kind: 'student' },
      successor: { ...NEW, cents: -9050, kind: 'student' },
    },
    { successor: 950 },
  ],
  [
    'a house’s new loan, which paid out money',
    { old: { ...MORTGAGE, addedOn: 300, closedOn: 950 }, successor: { ...MORTGAGE, cents: -45_000 } },
    { successor: 950 },
  ],
  [
    'the first of the deposits that make it up',
    {
      ira: {
        ...NEW,
        moves: [
          { day: 900, cents: 25_000 },
          { day: 930, cents: 24_000 },
        ],
      },
    },
    { ira: 900 },
  ],
  [
    'the first deposit of one that held nothing, but for a wallet, which may only seem so',
    {
      checking: { ...SAVINGS, cents: 0, history: { firstDay: 300, dailyCents: [0, 500] } },
      wallet: { ...SAVINGS, cents: 0, history: { firstDay: 300, dailyCents: [0, 500] }, isCovered: true },
    },
    { checking: 301 },
  ],
  ['none by deposits that leave most of it open', { ira: { ...NEW, moves: [{ day: 900, cents: 5000 }] } }, {}],
  [
    'none by deposits as far back as banks tell',
    { ira: { ...NEW, moves: [{ day: 235, cents: 50_000 }] }, savings: SAVINGS },
    {},
  ],
  [
    'the transfer that filled it',
    {
      savings: { ...SAVINGS, moves: [{ day: 300 }, { day: 950, cents: -10_000 }] },
      cd: { cents: 10_030, addedOn: 960, kind: 'depository' },
    },
    { cd: 950 },
  ],
  [
    'none by a transfer that comes each month',
    {
      savings: { ...SAVINGS, moves: [{ day: 300 }, { day: 920, cents: -500 }, { day: 950, cents: -500 }] },
      other: { cents: 500, addedOn: 960, kind: 'depository' },
    },
    {},
  ],
  [
    'none by a transfer that went elsewhere, or was spent',
    {
      savings: {
        ...SAVINGS,
        moves: [
          { day: 300 },
          { day: 950, cents: -10_000, isLone: false },
          { day: 951, cents: -10_000, isTransfer: false },
        ],
      },
      other: { cents: 10_000, addedOn: 960, kind: 'depository' },
    },
    {},
  ],
  [
    'the day on which a loan’s money came',
    {
      savings: { ...SAVINGS, moves: [{ day: 300 }, { day: 950, cents: 10_000 }] },
      loan: { cents: -10_000, addedOn: 960, kind: 'loan' },
    },
    { loan: 950 },
  ],
  ['the loan of a house', { house: HOUSE, loan: MORTGAGE }, { loan: 940 }],
  [
    'the loan of the next house with that house',
    {
      sold: { ...HOUSE, addedOn: 300, closedOn: 930, since: 0 },
      old: { ...MORTGAGE, addedOn: 300, closedOn: 930 },
      house: HOUSE,
      loan: MORTGAGE,
    },
    { loan: 940 },
  ],
  ['none for the loan of a house that was always there', { house: { ...HOUSE, since: 0 }, loan: MORTGAGE }, {}],
  [
    'of several houses, the last that was there when the loan was taken out',
    { house: HOUSE, other: { ...HOUSE, since: 500 }, loan: { ...MORTGAGE, originatedOn: 800 } },
    { loan: 500 },
  ],
  [
    'of several houses, the one that came with the loan',
    { house: HOUSE, other: { ...HOUSE, since: 500 }, loan: MORTGAGE },
    { loan: 940 },
  ],
  [
    'none for a loan that may pay for either house',
    { house: { ...HOUSE, since: 400 }, other: { ...HOUSE, since: 500 }, loan: MORTGAGE },
    {},
  ],
  [
    'none for the loan of a house that was got months after another was sold',
    {
      sold: { ...HOUSE, addedOn: 300, closedOn: 880, since: 0 },
      old: { ...MORTGAGE, addedOn: 300, closedOn: 880 },
      house: { ...HOUSE, since: undefined },
      loan: MORTGAGE,
    },
    {},
  ],
  [
    'none for the loan of a house that is sold soon after both were entered',
    {
      sold: { ...HOUSE, addedOn: 900, closedOn: 945, since: 0 },
      old: { ...MORTGAGE, addedOn: 900, closedOn: 950 },
      house: HOUSE,
    },
    {},
  ],
  [
    'each next car from the end of the nearest, or its own entry',
    {
      sold: { ...CAR, closedOn: 950 },
      other: { ...CAR, closedOn: 905 },
      next: NEXT_CAR,
      nextOther: { ...NEXT_CAR, addedOn: 900 },
    },
    { next: 950, nextOther: 900 },
  ],
  [
    'none for cars that were entered at once, or months later',
    { sold: { ...CAR, closedOn: 350 }, other: { ...NEXT_CAR, addedOn: 310 }, next: { ...NEXT_CAR, addedOn: 420 } },
    {},
  ],
  [
    'none in the place of one whose own day was chosen',
    { sold: { ...CAR, closedOn: 950 }, next: { ...NEXT_CAR, since: 955 }, other: NEXT_CAR },
    {},
  ],
  [
    'what was kept by hand before it was linked, though it has older transactions',
    { kept: KEPT, linked: LINKED },
    { linked: 950 },
  ],
  ['none for what was linked and holds another amount', { kept: KEPT, linked: { ...LINKED, cents: 52_000 } }, {}],
  [
    'none for what was linked and got the money',
    {
      kept: KEPT,
      linked: { ...LINKED, history: { firstDay: 800, dailyCents: [...Array<number>(148).fill(50_900), 101_000] } },
    },
    {},
  ],
  [
    'the first balance, where its file tells of others long before',
    {
      house: { ...HOUSE, since: undefined, firstFileBalanceOn: 600, fileBeginsOn: 500 },
      savings: { ...SAVINGS, firstFileBalanceOn: 550, fileBeginsOn: 500 },
    },
    { house: 600 },
  ],
  ['of several cars, the new one', { car: CAR, other: { ...CAR, since: 950 }, loan: CAR_LOAN }, { loan: 950 }],
  ['none where neither car is new', { car: CAR, other: { ...CAR, since: 300 }, loan: CAR_LOAN }, {}],
])('finds %s', (_, accounts, beginnings) => {
  expect(find(accounts)).toEqual(beginnings);
});
