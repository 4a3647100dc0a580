/*
 * Shows the scrolling bar chart in the catalogue with made-up monthly income and expenses. One
 * component serves both stories: a flag switches between a single bar for the difference and a
 * pair of bars for the two amounts. Pressing a bar stores its key in local state, which makes it
 * the active one.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { useState } from 'react';
import { View } from 'react-native';
import { isoDateToMonthAbbreviation } from '@common/lib/dates';
import { noisySeries } from '@common/lib/random';
import { onCard } from '@/catalogue/onCard';
import { useTheme } from '@/theme/useTheme';
import { BarChartSeparator } from './BarChartSeparator';
import { getYAxisDomainBounds } from './barGeometry';
import { DoubleSidedBar } from './DoubleSidedBar';
import { getBarColor } from './getBarColor';
import { HorizontalScrollBarChart } from './HorizontalScrollBarChart';
import { ReferenceLine } from './ReferenceLine';
import { SingleBar } from './SingleBar';

/**
 * Sections run from the newest year to the oldest, and 2026 has just three months.
 */
const SECTIONS = [2026, 2025, 2024].map((year) => {
  const months = noisySeries(year === 2026 ? 3 : 12, year, (index, random) => {
    // Months are padded to two digits, so index 2 of 2026 gives 2026-03-01, the key that is active
    // at the start.
    const key = `${year}-${String(index + 1).padStart(2, '0')}-01`;
    return {
      key,
      label: isoDateToMonthAbbreviation(key),
      income: 3000 + random() * 3000,
      expense: 2000 + random() * 2500,
    };
  });
  // Puts the newest month first, in line with the order of the years. The separator accordingly
  // names the later section in the list, the older year, on its left.
  return { year, data: months.reverse() };
});

/**
 * Insets of the bars within a cell, shared by both kinds so that they line up alike.
 */
const BAR_AREA = { top: 28, left: 8, right: 8 };

function Months({ isDoubleSided }: { isDoubleSided: boolean }) {
  const theme = useTheme();
  const [activeKey, setActiveKey] = useState('2026-03-01');
  return (
    <View>
      <HorizontalScrollBarChart
        style={{ height: 200 }}
        sections={SECTIONS}
        activeItemKey={activeKey}
        onPressItem={({ key }) => setActiveKey(key)}
        dynamicDomain
        onCalculateDomain={(bars) =>
          getYAxisDomainBounds(
            bars.map(({ income, expense }) => income - expense),
            1.1,
            0,
            1,
          )
        }
        renderSectionSeparator={({ before, after }) => (
          <BarChartSeparator leftText={after.year} rightText={before.year} />
        )}
        renderBar={({ item: { income, expense }, isActive, range = [0, 0] }) => {
          const amount = income - expense;
          // The pair uses a fixed range, which matches the most that the data formulas give for
          // `random()` up to 1: 4500 of expenses and 6000 of income. The single bar follows the
          // range that the chart passes in, computed from the differences.
          return isDoubleSided ? (
            <DoubleSidedBar
              topValue={income}
              bottomValue={expense}
              range={[4500, 6000]}
              topColor="#12B76A"
              bottomColor="#F97066"
              style={[BAR_AREA, { opacity: isActive ? 1 : 0.5 }]}
            />
          ) : (
            <SingleBar
              value={amount}
              range={range}
              backgroundColor={getBarColor({ amount, isActive, isIncome: true, theme })}
              style={BAR_AREA}
            />
          );
        }}
      />
      {isDoubleSided && (
        <ReferenceLine text={['$6K', 'Planned']} style={{ position: 'absolute', top: 20, left: 0, right: 0 }} />
      )}
    </View>
  );
}

const meta = { component: Months, decorators: [onCard], args: { isDoubleSided: false } } satisfies Meta<typeof Months>;
export default meta;

type Story = StoryObj<typeof meta>;

export const SingleBars: Story = {};

export const DoubleSidedBars: Story = { args: { isDoubleSided: true } };
