/*
 * Shows the options screen for the merchant name condition, once without a seeded rule and once
 * with two comparisons filled in. The mocked answers are those of the editor.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { seedStore } from '@/catalogue/seedStore';
import { withMocks } from '@/catalogue/withMocks';
import { withModalContext } from '@/catalogue/withModalContext';
import { getEditingRule } from '@/state/rules/selectors';
import { setEditingRule } from '@/state/rules/slice';
import { EMPTY_RULE } from '@common/lib/rules/options';
import { RulesOptionsScreenRoute } from '../routes';
import { editorAnswers } from '../rules.fixtures';

const meta = {
  component: RulesOptionsScreenRoute,
  args: { fieldName: 'merchantNameCriteria' },
  parameters: { layout: 'fullscreen' },
  decorators: [withMocks(editorAnswers), withModalContext],
} satisfies Meta<typeof RulesOptionsScreenRoute>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * The screen takes its value from the store and not from its args, so the rule is seeded there
 * before the story renders.
 */
export const WithConditions: Story = {
  beforeEach: seedStore(getEditingRule, (rule = EMPTY_RULE) => setEditingRule(rule), {
    merchantNameCriteria: [
      { operator: 'contains', value: 'Coffee' },
      { operator: 'equals', value: 'Little Wren' },
    ],
  }),
};
