/*
 * Shows the prompt card in Storybook as plain text, disabled and with coloured names. The shared
 * prompt has no segments, so the first two stories display promptText itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn } from '@/catalogue/specimens';
import { SmartPromptCard } from './SmartPromptCard';

/**
 * A null entityType makes plain words. Spaces belong in the text, because the card puts segments
 * side by side without adding any.
 */
const segment = (text: string, entityType: string | null = null, icon: string | null = null) => ({
  text,
  entityType,
  icon,
});

const meta = {
  component: SmartPromptCard,
  decorators: [inColumn('bg-background-page')],
  args: {
    position: 0,
    onPress: fn(),
    prompt: { id: '1', promptText: 'How much did I spend on coffee last month?' },
  },
} satisfies Meta<typeof SmartPromptCard>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Plain: Story = {};
export const Disabled: Story = { args: { disabled: true } };
/**
 * Has one segment for each entity type with a gradient. The amount is given as bare digits, which
 * the card formats as currency.
 */
export const WithNames: Story = {
  args: {
    prompt: {
      id: '1',
      promptText: 'Did I spend more than 1250 on Groceries at Greenleaf Market for my budget and goal?',
      promptSegments: [
        segment('Did I spend more than '),
        segment('1250', 'amount'),
        segment(' on '),
        segment('Groceries', 'category', '🍏'),
        segment(' at '),
        segment('Greenleaf Market', 'merchant'),
        segment(' for my '),
        segment('budget', 'budget'),
        segment(' and '),
        segment('goal', 'goal'),
        segment('?'),
      ],
    },
  },
};
