/*
 * Shows `Card` with its optional parts switched on story by story. Each story's args are laid over
 * the shared ones, so `title`, `onPress` and `onButtonPress` are present unless a story replaces
 * them. With the shared `onPress`, header and body act as one button.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { fn } from 'storybook/test';
import { inColumn, TEXT_CONTROL, TOGGLE } from '@/catalogue/specimens';
import { QelText } from '@/components/qel/QelText';
import { Card } from './Card';

const meta = {
  component: Card,
  decorators: [inColumn('bg-background-page')],
  // The body is fixed here, so a story states only the props it is about.
  render: (args) => (
    <Card {...args}>
      <QelText className="p-default">Card body content</QelText>
    </Card>
  ),
  args: { title: 'Card title', onPress: fn(), onButtonPress: fn() },
  argTypes: {
    title: TEXT_CONTROL,
    subtitle: TEXT_CONTROL,
    buttonTitle: TEXT_CONTROL,
    largeTitleStyle: TOGGLE,
    padding: TOGGLE,
    showDisclosureIndicator: TOGGLE,
    useOverlay: TOGGLE,
  },
} satisfies Meta<typeof Card>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const WithSubtitle: Story = { args: { subtitle: 'Subtitle' } };

export const LargeTitle: Story = { args: { largeTitleStyle: true, subtitle: 'Subtitle' } };

export const WithPadding: Story = { args: { padding: true } };

export const WithDisclosureIndicator: Story = { args: { showDisclosureIndicator: true } };

/**
 * `buttonTitle` is what brings up the button. It can go with `onPress`, as the button sits outside
 * the pressable header and body.
 */
export const WithButton: Story = { args: { buttonTitle: 'View all' } };

export const WithTooltip: Story = {
  args: {
    // A card that is a button can't hold another.
    onPress: undefined,
    tooltip: {
      title: 'About this card',
      text: 'This explains what the card is for.',
      button: { displayText: 'Got it', onPress: fn() },
    },
  },
};

export const WithOverlay: Story = { args: { useOverlay: true } };
