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
