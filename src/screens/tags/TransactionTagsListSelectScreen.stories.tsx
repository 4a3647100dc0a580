/*
 * Shows the tag chooser in the catalogue, with the tags query answered from the fixtures and a
 * modal context around the route.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { mockAnswer } from '@common/mocks/answerDocument';
import { GET_HOUSEHOLD_TAGS } from './documents';
import { TransactionTagsListSelectScreenRoute } from './routes';
import { SAMPLE_TAGS } from './tags.fixtures';

/**
 * The screen stays on its loading area until this query has an answer.
 */
const mocks = [mockAnswer(GET_HOUSEHOLD_TAGS, { householdTransactionTags: SAMPLE_TAGS })];

/**
 * Both ids are in the fixtures, so Vacation and Tax Deductible start out chosen.
 */
const meta = {
  component: TransactionTagsListSelectScreenRoute,
  args: { selectedIds: ['tag-1', 'tag-3'], onChange: fn() },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof TransactionTagsListSelectScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
