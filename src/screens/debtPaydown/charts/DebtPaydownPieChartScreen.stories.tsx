/*
 * Shows the modal of accounts in the catalogue with four sample debts: once for what is owed, once
 * for the interest, and once for a plan beyond the forecast limit. The stories share the
 * projections and differ in their chart type, total and flag.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { selectOf } from '@/catalogue/specimens';
import { withModalContext } from '@/catalogue/withModalContext';
import type { DebtAccountProjection } from '../documents';
import { DebtPaydownPieChartModal } from '../routes';

/**
 * The projected total is derived, so it can't disagree with its parts: 18,400 + 3120 = 21,520.
 */
const makeProjection = (
  id: string,
  displayName: string,
  icon: string,
  principal: number,
  projectedInterest: number,
): DebtAccountProjection => ({
  account: {
    id,
    displayName,
    icon,
    logoUrl: null,
    type: { name: 'loan', display: 'Loan' },
    subtype: { name: 'credit_card', display: 'Credit Card' },
  },
  principal,
  projectedInterest,
  projectedTotal: principal + projectedInterest,
  debtFreeDate: '2030-06-01',
  debtPaydownChart: null,
});

/**
 * The total is passed on its own and has to be kept in step with the projections: 18,400 + 12,600
 * + 5200 + 2300 = 38,500.
 */
const meta = {
  component: DebtPaydownPieChartModal,
  decorators: [withModalContext],
  args: {
    chartType: 'principal',
    debtAccountProjections: [
      makeProjection('debt-1', 'Summit Card', '💳', 18_400, 3120),
      makeProjection('debt-2', 'Auto Loan', '🚗', 12_600, 2480),
      makeProjection('debt-3', 'Student Loan', '🎓', 5200, 1180),
      makeProjection('debt-4', 'Store Card', '🛍️', 2300, 460),
    ],
    totalValue: 38_500,
  },
  argTypes: { chartType: selectOf(['principal', 'interest']) },
} satisfies Meta<typeof DebtPaydownPieChartModal>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Principal: Story = {};

const INTEREST = { chartType: 'interest', debtProjectionForecastLimit: 30 } as const;
/**
 * The total is the sum of the interest above: 3120 + 2480 + 1180 + 460 = 7240.
 */
export const Interest: Story = {
  args: { ...INTEREST, totalValue: 7240, isDebtFreeDateBeyondForecastLimit: false },
};
/**
 * The flag puts a notice in the doughnut's place and hides the list, so this total isn't drawn.
 */
export const InterestBeyondForecast: Story = {
  args: { ...INTEREST, totalValue: 12_980, isDebtFreeDateBeyondForecastLimit: true },
};
