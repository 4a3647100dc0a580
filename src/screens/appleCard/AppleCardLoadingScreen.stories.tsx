import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_STATEMENT_ACCOUNTS } from './AppleCardLoadingScreen';
import { AppleCardLoadingScreenRoute } from './routes';

const accounts = [{ id: '1', displayName: 'Apple Card', dataProvider: 'apple_card' }];

const meta = {
  component: AppleCardLoadingScreenRoute,
  decorators: [withMocks([mockAnswer(GET_STATEMENT_ACCOUNTS, { accounts })]), withModalContext],
  args: { filepath: 'data:text/csv,' },
} satisfies Meta<typeof AppleCardLoadingScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { intent: { accountId: '1' } }, parameters: { unansweredRequests: true } };
export const ChoosingAccount: Story = {};
