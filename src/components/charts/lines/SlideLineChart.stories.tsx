/*
 * Shows SlideLineChart on a card with a full series, a level one and a single point. The points go
 * through lineOf, so that the range fits the points it is drawn with.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { onCard } from '@/catalogue/onCard';
import { dailyBalances } from '../charts.fixtures';
import { getVerticalRange, type LinePoint } from './slideLine';
import { SlideLineChart } from './SlideLineChart';

const POINTS = dailyBalances.map(({ date, balance }) => ({ x: Date.parse(date), y: balance }));

const lineOf = (points: LinePoint[]) => ({ points, range: getVerticalRange(points) });

const meta = {
  component: SlideLineChart,
  decorators: [onCard],
  args: { ...lineOf(POINTS), height: 180, color: '#12B76A', onSlide: fn(), onSlideEnd: fn() },
} satisfies Meta<typeof SlideLineChart>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * Equal values span nothing, so getVerticalRange widens them to 4999 and 5001, and the line runs
 * halfway up its room.
 */
export const Flat: Story = { args: lineOf(POINTS.map(({ x }) => ({ x, y: 5000 }))) };
export const OnePoint: Story = { args: lineOf(POINTS.slice(0, 1)) };
