/*
 * Shows ListSelectScreen in Storybook in its main states. The stories lay their own args over
 * those of meta, so each names only what differs. Both callbacks are mocks, and onPressDone
 * resolves, so pressing Done runs the whole path up to leaving the screen.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { selectOf, TOGGLE } from '@/catalogue/specimens';
import { ListSelectScreen } from './ListSelectScreen';

/**
 * numbered('card', 'Travel Rewards', 'Cash Back') gives the values card-1 and card-2. The kind
 * keeps values apart between sections, which matters because choices are matched by value alone.
 */
const numbered = (kind: string, ...titles: string[]) =>
  titles.map((title, index) => ({ title, value: `${kind}-${index + 1}` }));
const OPTIONS = [
  { title: 'Groceries', value: 'groceries' },
  { title: 'Dining & Drinks', value: 'dining' },
  { title: 'Transportation', value: 'transportation' },
  { title: 'Entertainment', value: 'entertainment' },
  { title: 'Shopping', value: 'shopping' },
  { title: 'Travel', value: 'travel' },
  { title: 'Health & Wellness', value: 'health' },
  { title: 'Utilities', value: 'utilities' },
];
const DISABLED = ['groceries', 'entertainment', 'travel'];

const meta = {
  component: ListSelectScreen,
  parameters: { layout: 'fullscreen' },
  args: { title: 'Select', options: OPTIONS, onChangeSelected: fn(), onPressDone: fn(() => Promise.resolve()) },
  argTypes: {
    allowMultiple: TOGGLE,
    allowFooter: TOGGLE,
    showSearchBar: TOGGLE,
    alwaysShowFooter: TOGGLE,
    togglePosition: selectOf(['left', 'right']),
  },
} satisfies Meta<typeof ListSelectScreen>;
export default meta;

type Story = StoryObj<typeof meta>;

/**
 * Several choices are allowed by default, and the footer appears only with the first choice.
 */
export const Default: Story = {};

export const SingleSelect: Story = { args: { title: 'Choose one', allowMultiple: false } };

export const WithSections: Story = {
  args: {
    title: 'Choose an account',
    options: [
      { title: 'Checking', options: numbered('checking', 'Everyday Checking', 'Joint Checking') },
      { title: 'Savings', options: numbered('savings', 'Emergency Fund', 'Vacation Fund') },
      { title: 'Credit Cards', options: numbered('card', 'Travel Rewards', 'Cash Back') },
    ],
  },
};

/**
 * The footer is there from the start and says "2 selected".
 */
export const WithSelection: Story = {
  args: { selected: OPTIONS.filter(({ value }) => value === 'groceries' || value === 'transportation') },
};

export const WithDisabledOptions: Story = {
  args: { options: OPTIONS.map((option) => ({ ...option, disabled: DISABLED.includes(option.value) })) },
};

export const NoSearchBar: Story = { args: { showSearchBar: false } };

/**
 * Done moves to the top bar, where it is offered even with nothing chosen.
 */
export const NoFooter: Story = { args: { allowFooter: false } };
