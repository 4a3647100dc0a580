import { useTool } from '../../../tools/defineTool.ts';
import type { NameKind } from '../../../tools/lookUpName.ts';
import type { Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import type { Answer } from '../../../types.ts';
import type { Part, Reading, Subject } from '../../subject.ts';
import type { Meaning } from '../../vocabulary.ts';
import { addUpMoney, addUpWithout } from './addUpMoney.ts';
import { divideMoney, spreadMoney } from './averageMoney.ts';
import { compareMoney, compareNames } from './compareMoney.ts';
import { followMoney, tellRegular } from './followMoney.ts';
import { chooseDimension, isWithinMonth, leaveOut, MONEY_NAMES, takeSide, toSpan, withOnePeriod } from './sums.ts';
import { rankVisits } from './rankVisits.ts';
import { compareWithUsual } from './usualMoney.ts';

const DIMENSIONS: Partial<Record<Meaning, Dimension>> = {
  byCategory: 'category',
  byGroup: 'group',
  byMerchant: 'merchant',
  byTag: 'tag',
  byMember: 'member',
  byBusiness: 'business',
};
const SPLITS = [...(Object.keys(DIMENSIONS) as Meaning[]), 'where'] satisfies Part[];

/** What a question wants a sum split up by. "Where" leaves that open. */
function toDimension({ has, names }: Reading): Dimension | undefined {
  const split = (Object.keys(DIMENSIONS) as Meaning[]).find((meaning) => has(meaning));
  if (split) return DIMENSIONS[split];
  return has('where') ? (names.matches.some(({ kind }) => kind === 'category') ? 'merchant' : 'category') : undefined;
}

/** One way to tell of money, for a question that has any of these marks. */
interface Way {
  marks: Part[];
  /** Marks that need no word for spending or income beside them. */
  isPlain?: boolean;
  also?: Part[];
  told?: Part[];
  answer: (reading: Reading) => Promise<Answer | undefined>;
}

const ofOnePeriod = (answer: Way['answer']) => async (asked: Reading) => {
  const reading = withOnePeriod(asked);
  return reading && answer(reading);
};

const COMPARISON: Way = {
  marks: ['more', 'less', 'compare', 'difference', 'change', 'doing', 'why'],
  also: [...SPLITS, 'largest', 'count', 'recurring'],
  async answer(reading) {
    const { has, names, periods } = reading;
    const by = toDimension(reading);
    // With what it is to be compared isn't said.
    if (has('compare') && periods.length === 0 && names.matches.length < 2) return undefined;
    // "More on coffee or restaurants?" compares the two, not two times.
    const isOfNames = has('more', 'less', 'difference') || (has('compare') && periods.length === 0);
    if (names.matches.length > 1 && isOfNames && periods.length < 2) {
      return (await compareNames(reading)) ?? addUpMoney(reading, by);
    }
    // "Who spends more?" holds members against each other, unless it is "more than last month".
    if (by === 'member' && !has('compare') && periods.length < 2) return addUpMoney(reading, by);
    // "The biggest change" is that of a part.
    if (has('largest')) return compareMoney(reading, by ?? chooseDimension(reading));
    const isFollowed = has('change', 'doing') && !by && !(periods[0] && isWithinMonth(periods[0]));
    return isFollowed ? followMoney(reading) : compareMoney(reading, by);
  },
};

/** What a question may leave out. */
const EXCEPTED: Part[] = ['except', 'excepted', 'weekends', 'weekdays'];

const PARTICULAR_WAYS: Way[] = [
  { marks: ['except'], isPlain: true, answer: ofOnePeriod(addUpWithout) },
  {
    marks: ['ofEach'],
    isPlain: true,
    also: ['average', 'transactions', 'recurring'],
    told: ['average'],
    answer: ofOnePeriod(divideMoney),
  },
  {
    marks: ['mostOften'],
    isPlain: true,
    also: ['where', 'byMerchant'],
    told: ['where', 'byMerchant'],
    answer: ofOnePeriod(rankVisits),
  },
  { marks: ['byDay', 'byWeek', 'byYear'], also: ['average'], answer: ofOnePeriod(spreadMoney) },
  {
    marks: ['usual'],
    isPlain: true,
    also: ['more', 'less', 'why', 'change', 'recurring', ...SPLITS],
    told: ['more', 'why', 'change'],
    answer: (reading) => compareWithUsual(reading, toDimension(reading)),
  },
  {
    marks: ['average', 'byMonth'],
    also: ['largest', 'smallest', 'where', 'change', 'doing', 'more', 'less', 'compare', 'recurring', 'transactions'],
    told: ['change', 'doing'],
    answer: ofOnePeriod((reading) => followMoney(reading)),
  },
  COMPARISON,
  {
    marks: SPLITS,
    isPlain: true,
    also: ['largest', 'count', 'sumLimit'],
    told: ['largest'],
    answer: ofOnePeriod((reading) => addUpMoney(reading, toDimension(reading))),
  },
];

const SUM: Way = {
  marks: [],
  also: ['sumLimit', 'transactions'],
  // "Did I spend more than $100 this month or last month?" is about each of them.
  answer: async (asked) =>
    asked.sumLimits && asked.periods.length > 1
      ? undefined
      : ofOnePeriod((reading) => addUpMoney(reading, undefined))(asked),
};

/** "How much business income did I have?" is about what came in, while what an account had is a balance. */
const isOfMoneyHad = ({ has, names, isPast }: Reading) =>
  !has('have') ||
  (names.matches.every(({ kind }) => kind === 'category' || kind === 'group') &&
    (isPast || (names.matches.length > 0 && names.matches.every(({ type }) => type === 'income'))));

const toSubject =
  (words: Part[], nameKinds: NameKind[]) =>
  ({ marks, isPlain, also = [], told, answer }: Way): Subject => ({
    about:
      marks.length === 0
        ? words.map((word) => [word])
        : marks.flatMap((mark) => (isPlain ? [[mark]] : words.map((word) => [word, mark]))),
    also: [...also, ...marks, ...EXCEPTED, 'spending', 'income', 'have', 'howMuch', 'period', 'secondPeriod'],
    told,
    nameKinds,
    async answer(asked) {
      const reading = marks.includes('except') ? asked : leaveOut(asked);
      if (!reading || !isOfMoneyHad(reading)) return undefined;
      const { has, names } = reading;
      // What was paid on a card isn't what was paid with it.
      if (has('wasPaid') && !reading.sumLimits && names.matches.some(({ kind }) => kind === 'account'))
        return undefined;
      // "Which shops by category" asks for a table of both.
      if (Object.keys(DIMENSIONS).filter((meaning) => has(meaning as Meaning)).length > 1) return undefined;
      // Bills are a part of the spending, and only a name tells which.
      if (has('recurring') && names.matches.length === 0) return undefined;
      const [isSpending, isIncome] = [has('spending') && !has('income'), has('income')];
      // What was paid in interest isn't what interest brought in, and nobody earns by the mortgage.
      const isOtherSide = names.matches.some(
        ({ type }) => type !== undefined && (type === 'income' ? isSpending : isIncome),
      );
      return isOtherSide ? undefined : answer(reading);
    },
  });

/** Spending or income: its sum, what it is made of, how it has changed. */
export const money: Subject[] = [
  ...[...PARTICULAR_WAYS, SUM].map(toSubject(['spending', 'income'], MONEY_NAMES)),
  // "Which category grew the most?"
  toSubject(SPLITS, MONEY_NAMES)(COMPARISON),
  // "What changed since last month?", "Why was November so cheap?"
  {
    about: COMPARISON.marks.map((mark) => [mark, 'period']),
    also: [],
    answer: (reading) => compareMoney(reading, undefined),
  },
  // "Was November cheaper than October?"
  { ...toSubject(['secondPeriod'], MONEY_NAMES)(COMPARISON), also: ['compare', 'period'] },
  // "Which month was the most expensive?"
  {
    about: [
      ['byMonth', 'largest'],
      ['byMonth', 'smallest'],
    ],
    also: ['period', ...EXCEPTED],
    nameKinds: MONEY_NAMES,
    async answer(asked) {
      const reading = leaveOut(asked);
      return reading && followMoney(reading);
    },
  },
];

const withSide = (subject: Subject): Subject => ({
  ...subject,
  answer: async (reading) => subject.answer(await takeSide(reading)),
});

const NAMED: NameKind[] = MONEY_NAMES.filter((kind) => kind !== 'account');

/** "Did the insurance go up?", "groceries per week": a name without a verb. */
const asked: Subject[] = [
  // "How much is my rent?" asks for a month's.
  {
    about: [
      ['name', 'howMuch'],
      ['name', 'recurring'],
    ],
    also: ['have', 'period'],
    nameKinds: NAMED,
    async answer(reading) {
      if (!isOfMoneyHad(reading)) return undefined;
      return (reading.periods[0] || reading.isPast ? undefined : await tellRegular(reading)) ?? SUM.answer(reading);
    },
  },
  ...PARTICULAR_WAYS.filter(({ isPlain }) => !isPlain).map(toSubject(['name'], NAMED)),
  // "How much are my subscriptions a year?"
  {
    about: [['howMuch', 'byYear']],
    also: ['average', 'period'],
    nameKinds: NAMED,
    answer: async (reading) => (reading.names.matches.length > 0 ? spreadMoney(reading) : undefined),
  },
];
export const moneyOfNames = asked.map(withSide).map((subject) => ({
  ...subject,
  // "Why is Sam so cheap?" asks for no sum.
  answer: async (reading: Reading) =>
    reading.names.matches.every(({ kind }) => kind === 'member') ? undefined : subject.answer(reading),
}));

/** "Groceries last month", "the Travel Card in May" */
export const moneyOfPeriod = withSide({ ...toSubject(['name'], MONEY_NAMES)(SUM), about: [['name', 'period']] });

/** Whether there is anything to tell. */
async function hasMoney({ names, periods, runTool }: Reading) {
  const { total } = (await useTool(runTool, sumMoney, { ...names.filters, ...toSpan(periods[0] ?? {}) })).data;
  return total.count > 0;
}

/** "Groceries", "November", "How much since September?" */
export const bareMoney = withSide({
  about: [['name'], ['period']],
  also: ['howMuch'],
  nameKinds: NAMED,
  answer: SUM.answer,
});

/** "Cash" may be what was spent, or what there is. */
export const bareMoneyFound: Subject = {
  ...bareMoney,
  answer: async (reading) => ((await hasMoney(reading)) ? bareMoney.answer(reading) : undefined),
};
