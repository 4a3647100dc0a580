import { renderHook } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { toISODate } from '@common/lib/dates';
import { makeDebtAccountProjection } from '../debtPaydown.fixtures';
import type { DebtPaydownPlan } from '../documents';
import { useDebtPaydownDisplayValues } from './displayValues';

const DEBT = makeDebtAccountProjection({
  id: 'card',
  displayName: 'Card',
  principal: 5000,
  rate: 0.2,
  payment: 300,
  months: 18,
});

const makePlan = (changes: Partial<DebtPaydownPlan> = {}): DebtPaydownPlan => ({
  currentDebtPrincipal: 5000,
  projectedInterest: 900,
  projectedTotal: 5900,
  debtFreeDate: '2028-09-01',
  adjustedProjectedInterest: 900,
  adjustedProjectedTotal: 5900,
  adjustedDebtFreeDate: '2028-09-01',
  debtAccountProjections: [DEBT],
  maxDebtPaydownChartWithoutAdditionalPayments: [],
  ...changes,
});

const read = async (debtPaydownPlan?: DebtPaydownPlan, debtProjectionForecastLimit: number | null = 30) =>
  (await renderHook(() => useDebtPaydownDisplayValues({ debtPaydownPlan, debtProjectionForecastLimit }))).result
    .current;

test('without a plan there is nothing to tell', async () => {
  expect(await read()).toMatchObject({
    currentDebtPrincipal: 0,
    projectedTotal: 0,
    debtFreeDate: '-',
    hasInsufficientData: true,
    areAllProjectionsBeyondForecastLimit: false,
  });
});

test('tells what the calculator saves', async () => {
  const faster = {
    adjustedProjectedInterest: 650.5,
    adjustedProjectedTotal: 5650.5,
    adjustedDebtFreeDate: '2027-06-01',
  };
  expect(await read(makePlan(faster))).toMatchObject({
    projectedInterest: 650.5,
    projectedTotal: 5650.5,
    debtFreeDate: 'Jun 2027',
    projectedInterestSavingsMobile: '-$249.50',
    projectedTotalSavings: '$249.50 in savings',
    debtFreeDateSavings: '1 year, 3 months earlier',
  });
});

test.each([
  // the adjusted date, against September 1, 2028
  ['2028-08-01', '1 month earlier'],
  ['2027-09-01', '1 year earlier'],
  ['2027-09-20', '1 year earlier'],
  ['2028-09-01', undefined],
  ['2029-01-01', undefined],
])('debt-free on %s is %s', async (adjustedDebtFreeDate, text) => {
  const { debtFreeDateSavings, projectedInterestSavings } = await read(makePlan({ adjustedDebtFreeDate }));
  expect([debtFreeDateSavings, projectedInterestSavings]).toEqual([text, undefined]);
});

test('a debt that outlasts the forecast has no date and no savings', async () => {
  const later = toISODate(DateTime.now().plus({ years: 31 }));
  const endless = makePlan({ debtFreeDate: later, adjustedDebtFreeDate: null, adjustedProjectedInterest: 10 });
  expect(await read(endless)).toMatchObject({
    areAllProjectionsBeyondForecastLimit: true,
    projectedInterest: 0,
    debtFreeDate: '-',
    projectedInterestSavings: undefined,
    debtFreeDateSavings: undefined,
  });
  expect(await read(makePlan({ debtFreeDate: later }))).toMatchObject({
    areAllProjectionsBeyondForecastLimit: false,
    debtFreeDate: 'Sep 2028',
    projectedInterestSavings: undefined,
  });
  expect((await read(makePlan({ debtFreeDate: later }), null)).debtFreeDateSavings).toMatch(/earlier$/);
});
