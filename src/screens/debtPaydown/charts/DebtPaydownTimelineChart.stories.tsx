/*
 * Renders the timeline chart in the catalogue with sample debts run through the projection
 * fixture. The args in meta hold for each story until it overrides them, so a story that changes
 * the debts also sets the totals, which the chart takes as they are.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { makeDebtAccountProjection } from '../debtPaydown.fixtures';
import { DebtPaydownTimelineChart } from './DebtPaydownTimelineChart';

const CARD = { id: 'cc-1', displayName: 'Summit Card', principal: 5000, rate: 0.2, payment: 300, months: 24 };
const CAR = { id: 'car-1', displayName: 'Car Loan', principal: 15_000, rate: 0.06, payment: 450, months: 48 };
const STUDIES = {
  id: 'student-1',
  displayName: 'Student Loan',
  principal: 25_000,
  rate: 0.05,
  payment: 350,
  months: 120,
};

const meta = {
  component: DebtPaydownTimelineChart,
  decorators: [inView('p-md')],
  args: {
    debtAccountProjections: [CARD, CAR, STUDIES].map(makeDebtAccountProjection),
    isDebtFreeDateBeyondForecastLimit: false,
    hasInsufficientData: false,
    currentDebtPrincipal: 45_000,
    projectedInterest: 12_000,
  },
} satisfies Meta<typeof DebtPaydownTimelineChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const SingleDebt: Story = {
  args: {
    debtAccountProjections: [makeDebtAccountProjection({ ...CARD, principal: 8000, rate: 0.18, payment: 400 })],
    currentDebtPrincipal: 8000,
    projectedInterest: 1800,
  },
};

/**
 * At 700 a month the loan's last row is month 21 with 300 left; at 450 the comparison's last row
 * is month 33 with 150 left. As that isn't zero, getDrawnRows cuts the picture after month 21.
 */
export const WithComparison: Story = {
  args: {
    debtAccountProjections: [makeDebtAccountProjection({ ...CAR, payment: 700 })],
    maxDebtPaydownChartDataWithoutAdditionalPayments: makeDebtAccountProjection(CAR).debtPaydownChart,
    currentDebtPrincipal: 15_000,
    projectedInterest: 2200,
  },
};

export const InsufficientData: Story = {
  args: { debtAccountProjections: [], hasInsufficientData: true, currentDebtPrincipal: 0, projectedInterest: 0 },
};
