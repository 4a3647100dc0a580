/*
 * Shows the debt editor in the catalogue, once for a loan and once for a credit card, as the two
 * differ in their rate field. Each story answers the migration query with a single mocked debt,
 * from which the screen picks its account by id.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { AccountTypeName } from '@common/constants/accounts';
import { Common_LegacyGoalsMigrationQueryDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { mockAccount } from '@common/mocks/factories';
import { SavingsGoalsMigratePayDownEditAccountScreenRoute } from '../routes';

/**
 * Used for both the mocked account and the screen's argument. If they differed, the screen would
 * say that the debt no longer exists.
 */
const ACCOUNT_ID = 'debt-account';

/**
 * The story's fields are spread last and so win over the defaults here; a story shouldn't pass an
 * `id` of its own.
 */
const withDebt = (account: Parameters<typeof mockAccount>[0]) => [
  withMocks([
    mockAnswer(Common_LegacyGoalsMigrationQueryDocument, {
      legacyGoalsMigrationData: [],
      migratedToSavingsGoals: true,
      debtAccounts: [mockAccount({ id: ACCOUNT_ID, excludeFromDebtPaydown: false, logoUrl: null, ...account })],
    }),
  ]),
  withModalContext,
];

const meta = {
  component: SavingsGoalsMigratePayDownEditAccountScreenRoute,
  args: { accountId: ACCOUNT_ID },
} satisfies Meta<typeof SavingsGoalsMigratePayDownEditAccountScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * A loan fills `interestRate` and leaves `apr` null, so the field is labelled "Interest rate" and
 * holds 6.25%.
 */
export const Default: Story = {
  decorators: withDebt({
    displayName: 'Auto Loan',
    type: { name: AccountTypeName.LOAN, display: 'Loans' },
    displayBalance: 18_200,
    apr: null,
    interestRate: 6.25,
    minimumPayment: 320,
    plannedPayment: 500,
  }),
};
export const CreditCard: Story = {
  decorators: withDebt({
    displayName: 'Travel Card',
    type: { name: AccountTypeName.CREDIT, display: 'Credit Cards' },
    displayBalance: 2450.32,
    apr: 24.99,
    interestRate: null,
    minimumPayment: 75,
    plannedPayment: 150,
  }),
};
