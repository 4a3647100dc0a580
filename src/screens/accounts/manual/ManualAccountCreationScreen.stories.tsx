/*
 * Shows the creation screen for a cash account, with the account types query answered by a mock of
 * one type and its two subtypes.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { mockAnswer } from '@common/mocks/answerDocument';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { ManualAccountCreationScreenRoute } from '../routes';
import { GET_ACCOUNT_TYPES } from './useCachedAccountTypeOptions';

const possibleSubtypes = [
  { name: 'checking', display: 'Checking' },
  { name: 'savings', display: 'Savings' },
];
const mocks = [
  mockAnswer(GET_ACCOUNT_TYPES, {
    accountTypes: [{ name: 'depository', display: 'Cash', group: 'asset', possibleSubtypes }],
  }),
];

/**
 * The title has no entry for 'cash account' and reads "Add cash account"; the name's example uses
 * the mocked display, giving "My Cash Account".
 */
const meta = {
  component: ManualAccountCreationScreenRoute,
  decorators: [withMocks(mocks), withModalContext],
  args: { accountType: 'depository', headerTitle: 'cash account' },
} satisfies Meta<typeof ManualAccountCreationScreenRoute>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
