import { readMs } from '../../common/rules/testing/measureMs.ts';
import { shiftDay } from '../frame/dates.ts';
import { createRandom } from '../frame/random.ts';
import { findKnown, type Booking } from './known.ts';

type Short = [day: number, cents: number, words?: string];

const toBookings = (name: string, list: Short[]): Booking[] =>
  list.map(([day, cents, words], index) => ({
    id: `${name}${index}`,
    date: `2026-03-${String(day).padStart(2, '0')}`,
    cents,
    words,
    source: name,
  }));

const CAFE = 'SQ *BLUE DOOR CAFE';

test.each<[string, Short[], Short[], string[]]>([
  [
    'the same file',
    [
      [2, -450, CAFE],
      [3, -900, 'X'],
    ],
    [
      [2, -450, CAFE],
      [3, -900, 'X'],
    ],
    ['f0', 'f1'],
  ],
  [
    'one more coffee on a day',
    [
      [2, -450, CAFE],
      [2, -450, CAFE],
    ],
    [[2, -450, CAFE]],
    ['f0'],
  ],
  ['a later booking', [[4, -2000, 'CORNER MARKET 7']], [[2, -2000, 'Corner Market']], ['f0']],
  ['an earlier booking', [[2, -2000, CAFE]], [[4, -2000, 'Blue Door Cafe']], ['f0']],
  ['the next coffee, in the next file of one bank', [[4, -450, CAFE]], [[1, -450, CAFE]], []],
  [
    'the next payment to a person, which has a reference of its own, in the next file of one bank',
    [
      [4, -6000, 'ZELLE TO ANN 8K2'],
      [5, -900, 'GYM'],
    ],
    [
      [1, -6000, 'ZELLE TO ANN 4X7'],
      [2, -700, 'GYM'],
    ],
    [],
  ],
  ['a week later', [[9, -2000, CAFE]], [[2, -2000, CAFE]], []],
  ['another shop on that day', [[2, -450, 'CITY PARKING']], [[2, -450, CAFE]], []],
  ['what somebody typed under another name', [[3, -450, CAFE]], [[2, -450]], ['f0']],
  ['an abbreviation', [[2, -2347, 'AMZN MKTP US*2K4']], [[2, -2347, 'Amazon']], ['f0']],
  [
    'the next days of a daily coffee',
    [
      [4, -450, CAFE],
      [5, -450, CAFE],
    ],
    [
      [2, -450, CAFE],
      [3, -450, CAFE],
    ],
    [],
  ],
  [
    'the overlap of a daily coffee',
    [
      [3, -450, CAFE],
      [4, -450, CAFE],
    ],
    [
      [2, -450, CAFE],
      [3, -450, CAFE],
    ],
    ['f0'],
  ],
  [
    'a coffee every other day, each booked a day later',
    [
      [1, -100, 'X'],
      [3, -450, CAFE],
      [5, -450, CAFE],
      [9, -100, 'X'],
    ],
    [
      [1, -100, 'X'],
      [4, -450, CAFE],
      [6, -450, CAFE],
      [9, -100, 'X'],
    ],
    ['f0', 'f1', 'f2', 'f3'],
  ],
  [
    'a daily coffee, each booked a day later',
    [[1, -100, 'X'], ...[3, 4, 5, 6, 7].map((day): Short => [day, -450, CAFE]), [9, -100, 'X']],
    [[1, -100, 'X'], ...[4, 5, 6, 7, 8].map((day): Short => [day, -450, CAFE]), [9, -100, 'X']],
    ['f0', 'f1', 'f2', 'f3', 'f4', 'f5', 'f6'],
  ],
  [
    'the last days of a daily coffee, which a bank books two days later in the file that follows',
    [
      [8, -700, 'CORNER MKT 12'],
      [9, -800, 'SHELL OIL'],
      [9, -900, 'CITY PARKING'],
      ...[8, 9, 10, 11].map((day): Short => [day, -450, CAFE]),
    ],
    [
      [6, -700, 'Corner Market'],
      [7, -800, 'Shell'],
      [7, -900, 'City Parking'],
      ...[3, 4, 5, 6, 7].map((day): Short => [day, -450, 'Blue Door Cafe']),
    ],
    ['f0', 'f1', 'f2', 'f3', 'f4'],
  ],
  [
    'the one whose words fit, not the first',
    [
      [2, -450, 'B SHOP'],
      [2, -450, CAFE],
    ],
    [[2, -450, CAFE]],
    ['f1'],
  ],
])('knows %s again', async (_, rows, bookings, expected) => {
  expect([...(await findKnown(toBookings('f', rows), toBookings('a', bookings))).keys()].sort()).toEqual(expected);
});

describe('of two sources that call nothing alike', () => {
  const bank: Short[] = [
    [2, -1450_00, 'MAPLE COURT APTS WEB PMT'],
    [4, -84_12, 'GREENLEAF 0412'],
    [5, -450, CAFE],
    [6, -450, CAFE],
    [9, 2100_00, 'ACME PAYROLL'],
    [11, -31_07, 'NOODLE BAR'],
  ];
  const own: Short[] = [
    [1, -1450_00, 'Rent'],
    [3, -84_12, 'Food'],
    [4, -450, 'Treat'],
    [9, 2100_00, 'Wages'],
    [10, -31_07, 'Dinner'],
  ];
  const strange = Array.from({ length: 6 }, (_, index): Short => [1 + 2 * index, -7000 - index, `SHOP ${index}`]);

  test.each<[string, Short[], Short[], string[]]>([
    ['amount and day say what is the same, and of two coffees one is new', bank, own, ['f0', 'f1', 'f2', 'f4', 'f5']],
    ['it is the same whichever comes first', own, bank, ['f0', 'f1', 'f2', 'f3', 'f4']],
    ['one that has only the bills is enough', bank, [[2, -1450_00, 'Rent'], own[3]!], ['f0', 'f4']],
    ['one that also has other accounts is enough', bank, [...own, ...strange], ['f0', 'f1', 'f2', 'f4', 'f5']],
    [
      'on another card, only what is the same to the word and day is known, and what somebody typed in',
      [[5, -450, CAFE], [7, -450, CAFE], [8, -9900, 'GYM'], ...strange],
      [...bank, [7, -9900]],
      ['f0', 'f2'],
    ],
    [
      'where some is the same, the words decide',
      [[4, -84_12, 'GREENLEAF'], [9, 2100_00, 'WAGES'], ...strange.slice(0, 3)],
      [...bank.slice(0, 2), ...bank.slice(4), [8, -1, 'X']],
      ['f0'],
    ],
  ])('%s', async (_, rows, bookings, expected) => {
    expect([...(await findKnown(toBookings('f', rows), toBookings('a', bookings))).keys()].sort()).toEqual(expected);
  });
});

test('a list for all accounts shares a quarter with a bank, which also tells of transfers and card payments', async () => {
  const paid = [-1450_00, -84_12, -31_07, 2100_00, 2188_10];
  const toShort = (name: string, from: number): Short[] => [
    ...paid.map((cents, index): Short => [2 + 3 * index, cents, `${name} ${index}`]),
    ...Array.from({ length: 11 }, (_, index): Short => [2 + index, -from - index, name]),
  ];
  const [list, bank] = [toBookings('f', toShort('Own', 40_00)), toBookings('a', toShort('PMT', 900_00))];
  expect((await findKnown(list, bank)).size).toBe(0);
  const own = list.map((row): Booking => ({ ...row, toldBy: 'people' }));
  const told = bank.map((row): Booking => ({ ...row, toldBy: 'bank' }));
  expect([...(await findKnown(own, told)).keys()]).toEqual(['f0', 'f1', 'f2', 'f3', 'f4']);
  expect((await findKnown(told, own)).size).toBe(paid.length);
});

describe('from a bank that writes a day and a code into each text', () => {
  const write = (day: number, shop: string) => `PURCHASE AUTHORIZED ON 03/${day} ${shop} S${day}4660 CARD 4471`;
  const wash = (day: number): Short => [day, -1200, write(day, 'FLYING CAR WASH')];

  test.each<[string, Short[], Short[], string[]]>([
    ['the next file has the next wash', [wash(13), [15, -900, write(15, 'GYM')]], [wash(10)], []],
    ['what both files have is there once', [wash(10), wash(13)], [[8, -900, write(8, 'GYM')], wash(10)], ['f0']],
    ['an app that calls it otherwise may mean the same', [[13, -1200, 'Car Wash']], [wash(10)], ['f0']],
  ])('%s', async (_, rows, bookings, expected) => {
    expect([...(await findKnown(toBookings('f', rows), toBookings('a', bookings))).keys()].sort()).toEqual(expected);
  });

  test('a file that comes between two others has washes of its own', async () => {
    const [before, after] = [toBookings('a', [wash(10)]), toBookings('b', [wash(25)])];
    expect((await findKnown(toBookings('f', [wash(13), wash(22)]), [...before, ...after])).size).toBe(0);
  });
});

describe('where the bank’s file goes on after a list that people keep', () => {
  const RENT = 'MAPLE COURT APTS';
  test.each<[string, list: Short[], bank: Short[], expected: string[]]>([
    ['a rent that is booked on Monday is there once', [[6, -1450_00, 'Rent']], [[9, -1450_00, RENT]], ['f0']],
    ['so is one that is cashed six days later', [[6, -1450_00, 'Rent']], [[12, -1450_00, 'CHECK 971']], ['f0']],
    ['after a week, it is the next one', [[6, -60_00, 'Cleaning']], [[13, -60_00, 'ZELLE TO ANN']], []],
    ['small amounts say too little', [[6, -12_00, 'Lunch']], [[9, -12_00, 'FLYING CAR WASH']], []],
    ['so do two of one amount', [[5, -40_00, 'Gas'], [6, -40_00, 'Dinner']], [[9, -40_00, 'SHELL OIL']], []], // prettier-ignore
    [
      'a name that both use doesn’t make them one source',
      [
        [5, -15_49, 'Netflix'],
        [6, -1450_00, 'Rent'],
      ],
      [
        [8, -15_49, 'Netflix'],
        [9, -1450_00, RENT],
      ],
      ['f0', 'f1'],
    ],
  ])('%s', async (_, list, bank, expected) => {
    const own = toBookings('a', list).map((row): Booking => ({ ...row, toldBy: 'people' }));
    const told = toBookings('f', bank).map((row): Booking => ({ ...row, toldBy: 'bank' }));
    expect([...(await findKnown(told, own)).keys()].sort()).toEqual(expected);
    expect([...(await findKnown(own, told)).values()].sort()).toEqual(expected);
    // A linked bank's news are compared each day, and nobody says who tells of them.
    expect((await findKnown(toBookings('f', bank.slice(-1)), toBookings('a', list.slice(-1)))).size).toBe(0);
  });
});

test('of two long histories that agree, what is left of equal amounts is the same, whatever it is called', async () => {
  const month = Array.from({ length: 30 }, (_, index): Short => [1 + index, -100 - index, 'SHOP']);
  const rows: Short[] = [...month, [10, -2215, 'Walmart'], [12, -900, 'Corner Market'], [14, -7000, 'Only here']];
  const bookings: Short[] = [...month, [10, -2215, 'WM SUPERCENTER'], [17, -900, 'CORNER MARKET']];
  const found = await findKnown(toBookings('f', rows), toBookings('a', bookings));
  expect([found.size, found.get('f30'), found.get('f31')]).toEqual([32, 'a30', 'a31']);
});

test('years of a bank, which books up to four days later, and of an app with names of its own come together once', async () => {
  const random = createRandom('two histories');
  const habits: [statement: string, name: string, cents: number | null, chance: number][] = [
    ['SQ *BLUE DOOR CAFE 8837', 'Blue Door Cafe', -450, 0.7],
    ['MAPLETON TRANSIT PAYGO', 'Mapleton Transit', -290, 0.9],
    ['MAPLETON TRANSIT PAYGO', 'Mapleton Transit', -290, 0.6],
    ['CORNER MKT 7', 'Grocer', null, 0.3],
    ['ACME CORP PAYROLL', 'Acme', 2100_00, 0.07],
  ];
  const isWeekend = (day: string) => [0, 6].includes(new Date(day).getUTCDay());
  const bought = Array.from({ length: 1000 }, (_, index) => shiftDay('2023-01-01', { days: index })).flatMap((date) =>
    habits
      .filter(([, , , chance]) => random.chance(chance))
      .map(([statement, name, cents]) => ({ date, statement, name, cents: cents ?? -random.int(200, 15_000) })),
  );
  const bank = bought.map(({ date, statement, cents }, index) => {
    let booked = shiftDay(date, { days: random.int(0, 2) });
    while (isWeekend(booked)) booked = shiftDay(booked, { days: 1 });
    return { id: `b${index}`, date: booked, cents, words: statement };
  });
  const app = bought.map(({ date, name, cents }, index) => ({ id: `a${index}`, date, cents, words: name }));
  const known = await findKnown(
    app.filter(({ date }) => date >= '2024-01-01'),
    bank.filter(({ date }) => date < '2025-01-01'),
  );
  const inBoth = bought.filter(({ date }) => date >= '2024-01-01' && date < '2025-01-01').length;
  // Only where one of them begins or ends, nobody can tell the same coffee from the next.
  expect(Math.abs(known.size - inBoth)).toBeLessThan(6);
});

test('takes no longer where everything is the same', async () => {
  const many = (name: string, words: string) =>
    Array.from({ length: 50_000 }, (_, index) => ({ id: `${name}${index}`, date: '2026-03-02', cents: -1, words }));
  const start = readMs();
  expect((await findKnown(many('f', 'one'), many('a', 'two'))).size).toBe(0);
  expect((await findKnown(many('f', 'one'), many('a', 'one'))).size).toBe(50_000);
  expect(readMs() - start).toBeLessThan(5000);
});
