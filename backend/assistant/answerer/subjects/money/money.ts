import { useTool } from '../../../tools/defineTool.ts';
import type { Dimension } from '../../../tools/readMoney.ts';
import { sumMoney } from '../../../tools/sumMoney.ts';
import { describePeriod } from '../../periods.ts';
import { composeNothing } from '../../records.ts';
import type { Reading, Subject } from '../../subject.ts';
import type { Meaning } from '../../vocabulary.ts';
import { addUpMoney, addUpWithout } from './addUpMoney.ts';
import { divideMoney, RATES, spreadMoney, type Rate } from './averageMoney.ts';
import { compareMoney } from './compareMoney.ts';
import { followMoney } from './followMoney.ts';
import { isWithinMonth, MONEY_NAMES, toSpan, withOnePeriod } from './sums.ts';

const DIMENSIONS: Partial<Record<Meaning, Dimension>> = {
  byCategory: 'category',
  byGroup: 'group',
  byMerchant: 'merchant',
  byTag: 'tag',
  byMember: 'member',
  byBusiness: 'business',
  where: 'category',
};

const askForIncome = (reading: Reading): Reading => ({
  ...reading,
  has: (...meanings) => meanings.includes('income') || reading.has(...meanings),
});

/** Spending or income: its sum, what it is made of, how it has changed. */
export const money: Subject = {
  about: [
    ['spending'],
    ['income'],
    ['where'],
    ['byCategory'],
    ['byGroup'],
    ['byMerchant'],
    ['byTag'],
    ['byMember'],
    ['byBusiness'],
    ['name', 'compare', 'secondPeriod'],
    ['ofEach'],
    ['byMonth', 'largest'],
    ['byMonth', 'smallest'],
  ],
  also: [
    'howMuch',
    'largest',
    'change',
    'more',
    'less',
    'compare',
    'difference',
    'why',
    'average',
    'byDay',
    'byWeek',
    'byYear',
    'period',
    'secondPeriod',
    'count',
    'sumLimit',
    'transactions',
    'except',
    'excepted',
  ],
  nameKinds: MONEY_NAMES,
  async answer(asked) {
    const { has, count } = asked;
    const isCompared = has('more', 'less', 'compare', 'difference', 'change', 'why');
    const reading = isCompared ? asked : withOnePeriod(asked);
    if (!reading) return undefined;
    const split = (Object.keys(DIMENSIONS) as Meaning[]).find((meaning) => has(meaning));
    const by = split && DIMENSIONS[split];
    // "More on coffee or restaurants?" compares the two, not two times.
    const isAmongNames = asked.names.matches.length > 1 && has('more', 'less') && asked.periods.length < 2;
    if (isAmongNames) return addUpMoney(reading, by);
    const isMonthly = has('average', 'byMonth');
    const rate = (Object.keys(RATES) as Rate[]).find((meaning) => has(meaning));
    const isPlain = !isCompared && !by && count === undefined;
    if (reading.excepted) return isPlain && !isMonthly && !rate ? addUpWithout(reading, reading.excepted) : undefined;
    if (has('except')) return undefined;
    if (has('ofEach')) return isPlain && !rate ? divideMoney(reading) : undefined;
    if (rate) return isPlain ? spreadMoney(reading, rate) : undefined;
    // "Three coffees" aren't the top three, and there are no averages by category.
    if (isMonthly ? by : count !== undefined && !by) return undefined;
    const [period] = reading.periods;
    if (isMonthly || (has('change') && !by && !(period && isWithinMonth(period)))) return followMoney(reading);
    return isCompared ? compareMoney(reading, by) : addUpMoney(reading, by);
  },
};

/** "Groceries last month", "the refund in May": a name and a period without a verb ask what was spent, or came in. */
export const bareName: Subject = {
  ...money,
  about: [['name', 'period']],
  also: ['howMuch', 'except', 'excepted'],
  async answer(reading) {
    const filters = { ...reading.names.filters, ...toSpan(reading.periods[0] ?? {}) };
    const { total } = (await useTool(reading.runTool, sumMoney, filters)).data;
    if (total.count === 0) {
      const when = describePeriod(reading.periods[0] ?? {}, reading.today);
      return composeNothing(reading.runTool, reading.names.title, [`I found nothing${reading.names.phrase} ${when}.`]);
    }
    return money.answer(total.income > total.spending ? askForIncome(reading) : reading);
  },
};

/** "How much is my rent?", "What's my average grocery bill?" */
export const bareAmount: Subject = {
  about: [
    ['name', 'howMuch'],
    ['name', 'average'],
    ['name', 'recurring'],
  ],
  also: ['byMonth', 'period'],
  nameKinds: MONEY_NAMES,
  answer: (reading) => (reading.periods[0] ? money.answer(reading) : followMoney(reading)),
};

/** "Did the insurance go up?" */
export const comparedName: Subject = {
  ...money,
  about: [
    ['name', 'more'],
    ['name', 'less'],
  ],
  also: ['compare', 'period', 'secondPeriod'],
};

/** "Groceries", "November" */
export const bareMoney: Subject = {
  ...money,
  about: [['name'], ['period']],
  also: [],
  nameKinds: ['category', 'group', 'merchant', 'tag', 'business'],
};
