import type { Meta, StoryObj } from '@storybook/react-native';
import { mockAnswer } from '@common/mocks/answerDocument';
import { StorybookMockedProvider } from '@/catalogue/StorybookMockedProvider';
import { withModalContext } from '@/catalogue/withModalContext';
import { ACCOUNT_TYPES } from './accountTypes.fixtures';
import { ManualAccountTypeList } from './ManualAccountTypeList';
import { GET_ACCOUNT_TYPES } from './useCachedAccountTypeOptions';

const mocks = [mockAnswer(GET_ACCOUNT_TYPES, { accountTypes: ACCOUNT_TYPES })];

const meta = {
  component: ManualAccountTypeList,
  parameters: { layout: 'fullscreen' },
  decorators: [
    (Story) => (
      <StorybookMockedProvider mocks={mocks}>
        <Story />
      </StorybookMockedProvider>
    ),
    withModalContext,
  ],
} satisfies Meta<typeof ManualAccountTypeList>;
export default meta;

export const Default: StoryObj<typeof meta> = {};
