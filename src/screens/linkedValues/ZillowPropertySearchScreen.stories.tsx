/*
 * Shows the property search in two states, with the query answered by mocks: the introduction and
 * a list of results.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { ZillowPropertySearchScreenRoute } from './routes';
import { GET_ZESTIMATE } from './ZillowPropertySearchScreen';

/**
 * The number serves as id, house number and factor of the value: 12 gives 498,000 and 14 gives
 * 581,000.
 */
const zestimates = [12, 14].map((number) => ({
  zpid: String(number),
  addressStreet: `${number} Oak Street`,
  addressCity: 'Larkhaven',
  addressStateAbbr: 'OR',
  addressPostalCode: '97123',
  zestimate: number * 41_500,
}));

const meta = {
  component: ZillowPropertySearchScreenRoute,
  decorators: [withModalContext],
  args: { onItemSelect: fn() },
} satisfies Meta<typeof ZillowPropertySearchScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = { decorators: withMocks([mockAnswer(GET_ZESTIMATE, { zestimates: [] })]) };
/**
 * The rows appear without typing, as the empty address is queried too and ValueSearch draws
 * results before its introduction.
 */
export const WithResults: Story = { decorators: withMocks([mockAnswer(GET_ZESTIMATE, { zestimates })]) };
