/*
 * Shows the type list with the fixture's five types, three under Assets and two under Liabilities.
 * Real estate is among them although it isn't meant for synced accounts, because the list sets no
 * filter.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { mockAnswer } from '@common/mocks/answerDocument';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { ManualAccountTypeListRoute } from '../routes';
import { ACCOUNT_TYPES } from './accountTypes.fixtures';
import { GET_ACCOUNT_TYPES } from './useCachedAccountTypeOptions';

const mocks = [mockAnswer(GET_ACCOUNT_TYPES, { accountTypes: ACCOUNT_TYPES })];

const meta = {
  component: ManualAccountTypeListRoute,
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta;
export default meta;

export const Default: StoryObj = {};
