/*
 * Previews the spending graph with made-up rows by month, day and year. A small wrapper holds the
 * chosen date, so that a press on a bar moves the selection as it would on a screen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { DateTime } from 'luxon';
import { useState } from 'react';
import { onCard } from '@/catalogue/onCard';
import type { Timeframe } from '@common/generated/graphql';
import { toISODate } from '@common/lib/dates';
import { noisySeries } from '@common/lib/random';
import { SpendingGraph } from './SpendingGraph';

/**
 * A fixed end date keeps the periods the same whatever day the catalogue is opened.
 */
const LAST = DateTime.fromISO('2026-03-01');

const getRows = (timeframe: Timeframe) =>
  noisySeries(24, 101, (index, random) => {
    // With `random()` between 0 and 1, expenses can exceed income, so the savings line also dips
    // below zero. Income stays at 3000 or more, which keeps the division for the rate valid.
    const [income, expense] = [3000 + random() * 3000, 2500 + random() * 3000];
    return {
      startDate: toISODate(LAST.startOf(timeframe).minus({ [timeframe]: 23 - index })),
      income: { amount: income },
      expense: { amount: expense },
      savings: { amount: income - expense },
      savingsRate: { amount: 1 - expense / income },
    };
  });

function Graph({ timeframe }: { timeframe: Timeframe }) {
  const timeframes = getRows(timeframe);
  // Starts on the last row, for months the one of 2026-03-01.
  const [activeDate, setActiveDate] = useState(timeframes.at(-1)?.startDate);
  return (
    <SpendingGraph timeframes={timeframes} timeframe={timeframe} activeDate={activeDate} onChangeDate={setActiveDate} />
  );
}

const meta = { component: Graph, decorators: [onCard], args: { timeframe: 'month' } } satisfies Meta<typeof Graph>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Months: Story = {};
export const Days: Story = { args: { timeframe: 'day' } };
export const Years: Story = { args: { timeframe: 'year' } };
