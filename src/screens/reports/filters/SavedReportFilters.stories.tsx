/*
 * Previews the saved report's pills inside a form, which the component needs for reading and
 * changing its values.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { Form } from '@/components/forms/Form';
import { CategoryType } from '@common/generated/graphql';
import type { ReportsFilterValues } from './reportsFilterValues';
import { SavedReportFilters } from './SavedReportFilters';

/**
 * Gives four pills: "Expenses", "Untagged", the quoted search and the statement. Without category
 * groups, the category lookup is skipped.
 */
const filters: ReportsFilterValues = {
  categoryType: CategoryType.EXPENSE,
  isUntagged: true,
  search: 'corner shop',
  uploadedStatement: '1',
};

export default {
  component: SavedReportFilters,
  decorators: [
    (Story) => (
      <Form initialValues={filters}>
        <Story />
      </Form>
    ),
  ],
} satisfies Meta<typeof SavedReportFilters>;

export const Default: StoryObj = {};
