/*
 * Shows the assistant's title in the catalogue in two states, at rest and with the flag that
 * starts the turn of its sparkles unless motion is reduced.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { inView } from '@/catalogue/specimens';
import { AssistantGradientTitleContent } from './AssistantGradientTitle';

const meta = {
  component: AssistantGradientTitleContent,
  decorators: [inView('items-start p-default')],
  args: { isFirstWelcomeMessage: false },
} satisfies Meta<typeof AssistantGradientTitleContent>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const FirstWelcomeMessage: Story = { args: { isFirstWelcomeMessage: true } };
