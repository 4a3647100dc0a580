/*
 * Shows the tag editor in the catalogue, once for a new tag and once for an existing one, with the
 * household's tags mocked.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_HOUSEHOLD_TAGS } from './documents';
import { UpsertTagScreenRoute } from './routes';
import { SAMPLE_TAGS } from './tags.fixtures';

/**
 * The editor checks names against this list, so 'Business' typed into a new tag counts as taken.
 */
const mocks = [mockAnswer(GET_HOUSEHOLD_TAGS, { householdTransactionTags: SAMPLE_TAGS })];

const meta = {
  component: UpsertTagScreenRoute,
  args: { item: { name: '', color: '#8e4ec6' } },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof UpsertTagScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * The id switches the editor to editing, and together with `onPressDelete` it brings up the delete
 * row.
 */
export const Editing: Story = {
  args: { item: { id: 'tag-1', name: 'Vacation', color: '#0090ff' }, onPressDelete: fn() },
};
