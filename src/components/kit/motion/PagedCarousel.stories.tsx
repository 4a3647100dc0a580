/*
 * Shows the tour carousel with full pages, with titles alone and with a single page. All of them
 * draw on one list of samples.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { BANKNOTES_IMAGE, COINS_IMAGE, TAX_FORMS_IMAGE } from '@/catalogue/images/sampleImages';
import { PagedCarousel } from './PagedCarousel';

/**
 * The titles must differ, as the carousel uses them as keys.
 */
const PAGES = [
  {
    title: 'Track every account',
    subtitle: 'Bank, credit cards, investments, and more — all in one place.',
    image: COINS_IMAGE,
  },
  {
    title: 'Know where your money goes',
    subtitle: 'Automatic categorization keeps your budget up to date.',
    image: TAX_FORMS_IMAGE,
  },
  {
    title: 'Reach your goals',
    subtitle: 'Set savings goals and Quorvan keeps you on track.',
    image: BANKNOTES_IMAGE,
  },
];

const meta = {
  component: PagedCarousel,
  decorators: [inView('h-150 p-default')],
  args: { pages: PAGES, onPageChange: fn() },
} satisfies Meta<typeof PagedCarousel>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Leaving out `subtitle` shows that no empty line stays behind and that the picture gains the
 * room.
 */
export const TitlesOnly: Story = { args: { pages: PAGES.map(({ title, image }) => ({ title, image })) } };

/**
 * With one page there is nowhere to turn to, and a drag springs back.
 */
export const SinglePage: Story = { args: { pages: PAGES.slice(0, 1) } };
