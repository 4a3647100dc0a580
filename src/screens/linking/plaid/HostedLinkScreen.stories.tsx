/*
 * Shows the hosted Plaid screen in Storybook in three of its states: ready to open, left early and
 * expired. The state comes from the mocked answer of the query and not from the args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { HostedLinkScreenRoute } from '../routes';
import { PLAID_HOSTED_LINK } from './HostedLinkScreen';

/**
 * The given flags are spread last and so win over a link that is neither done, left nor over.
 */
const mockLink = (state: { hasLeft?: boolean; isOver?: boolean } = {}) =>
  mockAnswer(PLAID_HOSTED_LINK, {
    plaidHostedLink: {
      url: 'https://secure.plaid.com/hl/sample',
      isDone: false,
      hasLeft: false,
      isOver: false,
      ...state,
    },
  });

const meta = {
  component: HostedLinkScreenRoute,
  decorators: [withMocks([mockLink()]), withModalContext],
  args: { linkToken: 'link-sample', onSuccess: fn(), onExit: fn(), onAgain: fn(), isRepair: false },
} satisfies Meta<typeof HostedLinkScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * A story's decorators sit inside those of the meta, so this answer is nearer to the screen than
 * the default one.
 */
export const Left: Story = { decorators: [withMocks([mockLink({ hasLeft: true })])] };
export const Over: Story = { decorators: [withMocks([mockLink({ isOver: true })])] };
