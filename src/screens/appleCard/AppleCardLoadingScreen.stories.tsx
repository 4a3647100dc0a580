/*
 * Shows the loading screen in two states. An intent that names an account starts the upload at
 * once, and the replaced post never settles, so the progress stays. Without an intent the screen
 * asks for an account first.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { api } from '@/lib/rest/api';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_STATEMENT_ACCOUNTS } from './AppleCardLoadingScreen';
import { AppleCardLoadingScreenRoute } from './routes';

/** An upload that goes on for as long as the story shows. */
function pretendUpload() {
  const { post } = api;
  api.post = () => new Promise(() => {});
  // Storybook runs this function when the story is left, which gives later stories the real post
  // again.
  return () => void Object.assign(api, { post });
}

const accounts = [{ id: '1', displayName: 'Apple Card', dataProvider: 'apple_card' }];

const meta = {
  component: AppleCardLoadingScreenRoute,
  decorators: [withMocks([mockAnswer(GET_STATEMENT_ACCOUNTS, { accounts })]), withModalContext],
  args: { filepath: 'data:text/csv,' },
} satisfies Meta<typeof AppleCardLoadingScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { args: { intent: { accountId: '1' } }, beforeEach: pretendUpload };
export const ChoosingAccount: Story = {};
