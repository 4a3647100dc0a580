/*
 * Shows one assistant answer for each kind of block it can hold, and for each state it can be in.
 * Most stories pass their parts through `answering`, which puts a step before a single reply; the
 * default render then sets the group inside `Chat`. Stories about a state build their messages by
 * hand, and those that depend on the group's place in the thread replace the render through `at`.
 */
import type { MockedProviderProps } from '@apollo/client/testing/react';
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { withMocks } from '@/catalogue/withMocks';
import { LEGACY_GOALS_MIGRATION_QUERY } from '@/screens/savingsGoals/shared/documents';
import { AssistantResponseState } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import type { MessageListGroupPosition } from '../MessageListGroupContext';
import { ANSWERS, Chat, fence, makeReply, makeStep, TRANSACTION_IDS } from './answers.fixtures';
import { AssistantMessageListGroup } from './AssistantMessageListGroup';

const meta = {
  component: AssistantMessageListGroup,
  decorators: [inView('bg-background-page p-default'), withMocks(ANSWERS)],
  // The group reads the screen and its own position from context, so it is drawn inside `Chat` and
  // not bare.
  render: (args) => (
    <Chat>
      <AssistantMessageListGroup {...args} />
    </Chat>
  ),
} satisfies Meta<typeof AssistantMessageListGroup>;
export default meta;

type Story = StoryObj<typeof meta>;

const STEP = makeStep('step', 'Looking at your transactions', 'March 1 to March 31');

/**
 * Parts are joined by a blank line, so that each begins a paragraph or a fence of its own.
 */
const answering = (...parts: string[]): Story => ({ args: { messages: [STEP, makeReply(parts.join('\n\n'))] } });

/**
 * Gives a render that takes the place of the one in `meta`, with the position handed to `Chat`.
 */
const at = (position: Partial<MessageListGroupPosition>): Story['render'] =>
  function Placed(args) {
    return (
      <Chat {...position}>
        <AssistantMessageListGroup {...args} />
      </Chat>
    );
  };

/**
 * A story's decorators add to those of `meta` and stand nearer to the story. The shared answers
 * are therefore listed again, behind the story's own.
 */
const answeredBy = (...mocks: NonNullable<MockedProviderProps['mocks']>) => [withMocks([...mocks, ...ANSWERS])];

/**
 * Values belong to columns by their position: in October 3120 is spending and 4200 is income.
 */
const MONTHS = {
  chartData: [
    { label: 'Oct 2025', values: [3120, 4200] },
    { label: 'Nov 2025', values: [2875, 4200] },
    { label: 'Dec 2025', values: [4310, 5100] },
  ],
  columns: [
    { label: 'Spending', valueType: 'currency' },
    { label: 'Income', valueType: 'currency' },
  ],
};

const text = (value: string) => ({ type: 'text', value });
/**
 * The first cell of each row names an entity by type and id, the others are plain text. Two
 * stories below also use the start of this fence as an unfinished block.
 */
const TABLE = fence('data:table', {
  headers: ['Category', 'Transactions', 'Amount'],
  rows: [
    [
      { type: 'entity', entityType: 'category', entityId: 'groceries', value: 'Groceries' },
      text('14'),
      text('$612.40'),
    ],
    [{ type: 'entity', entityType: 'merchant', entityId: 'bakery', value: 'Bakery' }, text('6'), text('$88.10')],
  ],
});

export const Prose = answering(
  'You spent **$612.40** on groceries in March, $48.10 less than in February.',
  'Most of it went to:',
  '1. Green Basket\n2. Old Mill Bakery',
  'See [your groceries](/transactions).',
);
export const Transactions = answering('Your latest:', fence('data:transactions', { ids: TRANSACTION_IDS }));
export const Recurring = answering('Coming up:', fence('data:recurring', { ids: ['gym', 'power'] }));
export const Goals = answering(fence('data:goals', { ids: ['house'] }));
/**
 * The message is that of `Goals`; only the answer to the migration query differs, which decides
 * between the two kinds of goal card.
 */
export const EarlierGoals: Story = {
  ...Goals,
  decorators: answeredBy(
    mockAnswer(LEGACY_GOALS_MIGRATION_QUERY, { migratedToSavingsGoals: false, legacyGoalsMigrationData: [] }),
  ),
};
export const Accounts = answering(fence('data:accounts', { ids: ['Rainy Day Savings', 'checking'] }));
export const Tags = answering(
  fence('data:tags', {
    rows: [
      { ID: '1', Name: 'Holiday', Color: '#30a46c', 'Transaction Count': '12' },
      { ID: '2', Name: 'Tax', Color: '#3e63dd', 'Transaction Count': '0' },
    ],
  }),
);
/**
 * Spending is negative here but positive in `MONTHS`, so both signs are covered.
 */
export const Pie = answering(
  fence('chart:pie', {
    chartData: [
      { label: 'Coffee Shops', values: [-88.1] },
      { label: 'Groceries', values: [-612.4] },
      { label: 'Travel', values: [-301] },
    ],
    columns: [{ label: 'Spending', valueType: 'currency' }],
  }),
);
export const Bars = answering(fence('chart:bar', MONTHS));
export const Lines = answering(fence('chart:line', MONTHS));
export const Links = answering(
  fence('app:link', { url: 'https://app.example.com/accounts', title: 'Accounts', description: 'See all balances' }),
  fence('app:link', { url: 'https://app.example.com/plan', title: 'Budget', description: 'Open your plan' }),
);
export const Choice = answering(
  fence('ask:choice', { question: 'Which one do you mean?', choices: ['Green Basket', 'Green Valley Dentists'] }),
);
export const Table = answering(TABLE);

/**
 * With a step and no reply, the newest group counts as loading.
 */
export const Working: Story = { args: { messages: [STEP] } };
/**
 * Sixty characters end before the table does, so its fence stays open, as it is while an answer is
 * still arriving.
 */
export const Incomplete: Story = {
  args: {
    messages: [STEP, makeReply(`Here you are:\n\n${TABLE.slice(0, 60)}`, AssistantResponseState.LOADING)],
  },
};
/**
 * The same cut text, but now the rest will not come: the text stays and the table is dropped.
 */
export const Cancelled: Story = {
  args: { messages: [makeReply(`Here you are:\n\n${TABLE.slice(0, 60)}`, AssistantResponseState.CANCELLED)] },
  render: at({ isCancelled: true }),
};
/**
 * The group must not be the last, because only an earlier group shows the notice of failure
 * itself.
 */
export const Failed: Story = {
  args: { messages: [STEP, makeReply('', AssistantResponseState.ERROR)] },
  render: at({ isLastGroup: false }),
};
