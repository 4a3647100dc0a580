import type { Meta, StoryObj } from '@storybook/react-native';
import { kebabCase } from 'es-toolkit';
import { fn } from 'storybook/test';
import { selectOf, TOGGLE } from '@/catalogue/specimens';
import { ListSelectScreen } from './ListSelectScreen';

const toOptions = (...titles: string[]) => titles.map((title) => ({ title, value: kebabCase(title) }));
const OPTIONS = toOptions(
  'Groceries',
  'Restaurants',
  'Transportation',
  'Entertainment',
  'Shopping',
  'Utilities',
  'Travel',
  'Health',
);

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

export const Default: Story = {};

export const SingleSelect: Story = { args: { title: 'Choose one', allowMultiple: false } };

export const WithSections: Story = {
  args: {
    title: 'Choose an account',
    options: [
      { title: 'Checking', options: toOptions('Everyday Checking', 'Joint Checking') },
      { title: 'Savings', options: toOptions('Emergency Fund', 'Vacation Fund') },
      { title: 'Credit Cards', options: toOptions('Travel Rewards', 'Cash Back') },
    ],
  },
};

export const WithSelection: Story = { args: { selected: toOptions('Groceries', 'Transportation') } };

export const WithDisabledOptions: Story = {
  args: { options: OPTIONS.map((option, index) => ({ ...option, disabled: index % 3 === 0 })) },
};

export const NoSearchBar: Story = { args: { showSearchBar: false } };

export const NoFooter: Story = { args: { allowFooter: false } };
