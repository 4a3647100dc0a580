/*
 * Shows the summary list with the kinds of rows that reports give it: with and without dots,
 * coloured values, plain counts and a row that can be pressed. The stories build their rows from
 * three shared samples and override only what differs, so a change to a sample shows up in several
 * of them.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import { ReportsSummaryList } from './ReportsSummaryList';

const [GREEN, RED, GRAY] = ['#34c759', '#ff3b30', '#8e8e93'];

const meta = {
  component: ReportsSummaryList,
  decorators: [inColumn()],
  args: { title: 'Summary', subtitle: 'April 2026', rows: [] },
} satisfies Meta<typeof ReportsSummaryList>;
export default meta;

type Story = StoryObj<typeof meta>;

const income = { label: 'Income', value: 5200, formatter: formatCurrency, dotColor: GREEN, valueColor: GREEN };
const expenses = { label: 'Expenses', value: 3800, formatter: formatCurrency, dotColor: RED, valueColor: RED };
/**
 * The rate is a fraction that fits the two samples above: (5200 − 3800) / 5200 is about 0.27.
 */
const savingsRate = { label: 'Savings Rate', value: 0.27, formatter: formatPercentNoDecimals, dotColor: GRAY };

/**
 * Only here does a row have `onPress`, so its value gets the dashed underline.
 */
export const CashFlow: Story = { args: { rows: [income, expenses, { ...savingsRate, onPress: fn() }] } };

export const Spending: Story = {
  args: {
    rows: [
      { ...expenses, label: 'Total Spent' },
      { label: 'Transactions', value: 42, formatter: String },
    ],
  },
};

export const Income: Story = {
  args: {
    rows: [
      { ...income, label: 'Total Income' },
      { label: 'Transactions', value: 8, formatter: String },
    ],
  },
};

/**
 * Both totals are three times the monthly samples, so the same savings rate still holds.
 */
export const SavedReport: Story = {
  args: {
    title: 'Q1 spending review',
    subtitle: 'January 2026 – March 2026',
    rows: [{ ...income, value: 15600 }, { ...expenses, value: 11400 }, savingsRate],
  },
};

/**
 * The labels serve as React keys in the list, so they have to differ.
 */
export const ManyRows: Story = {
  args: {
    rows: (
      [
        ['Housing', 1500, '#ff9500'],
        ['Food & Dining', 640, '#ffcc00'],
        ['Transportation', 320, '#5856d6'],
        ['Entertainment', 210, '#ff2d55'],
        ['Health', 180, '#007aff'],
        ['Shopping', 950, '#af52de'],
      ] as const
    ).map(([label, value, dotColor]) => ({ label, value, formatter: formatCurrency, dotColor })),
  },
};
