/*
 * Shows the category group editor in the component catalogue, once for adding and once for
 * editing. Both stories share the decorators of `meta`, which supply the prepared answers and a
 * modal context.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { CATEGORIES_QUERY } from '../shared/documents';
import { Common_GetHouseholdPreferencesDocument } from '@common/generated/graphql';
import { mockAnswer } from '@common/mocks/answerDocument';
import { SAMPLE_CATEGORIES } from '../list/categories.fixtures';
import { AddEditCategoryGroupScreenRoute } from '../routes';

const mocks = [mockAnswer(CATEGORIES_QUERY, SAMPLE_CATEGORIES), mockAnswer(Common_GetHouseholdPreferencesDocument, {})];

const meta = {
  component: AddEditCategoryGroupScreenRoute,
  args: { afterSubmit: fn() },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(mocks), withModalContext],
} satisfies Meta<typeof AddEditCategoryGroupScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
/**
 * A group with this id has to be among the sample categories, since the editor shows a notice that
 * the group is gone for an id it can't find.
 */
export const Editing: Story = { args: { categoryGroupId: 'food' } };
