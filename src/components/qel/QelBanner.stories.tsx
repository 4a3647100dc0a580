/*
 * Shows the banner in the catalogue, both in its short form, where the children are the message,
 * and composed from a title, a description and actions. The args start from the info variant and a
 * sample message, which single stories then override. The gallery ignores those args and walks the
 * list of variants, which also fills the variant control.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inView } from '@/catalogue/specimens';
import { QelBanner } from './QelBanner';
import { QelButton } from './QelButton';
import { QelSparkleIcon, QelXIcon } from './QelIcon';
import { QelIconButton } from './QelIconButton';

const VARIANTS = ['info', 'success', 'warning', 'error', 'plain', 'brand', 'gradient'] as const;

const meta = {
  component: QelBanner,
  decorators: [inView('p-default')],
  args: { variant: 'info', children: 'This transaction does not match any charges found in Quorvan.' },
  argTypes: {
    variant: { control: 'select', options: VARIANTS },
    icon: { control: 'select', options: ['sparkle'], mapping: { sparkle: <QelSparkleIcon /> } },
  },
} satisfies Meta<typeof QelBanner>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

export const Gallery: Story = {
  render: () => (
    <View className="gap-sm">
      {VARIANTS.map((variant) => (
        <QelBanner
          key={variant}
          variant={variant}
        >{`${variant} — the quick brown fox jumps over the lazy dog`}</QelBanner>
      ))}
    </View>
  ),
};

/**
 * The icon arg is the string 'sparkle'; the mapping in argTypes swaps it for the element before
 * the banner gets it.
 */
export const CustomIcon: Story = {
  args: { variant: 'brand', icon: 'sparkle', children: "You've unlocked a new feature." },
};

/**
 * Null, unlike leaving icon out, removes the icon.
 */
export const NoIcon: Story = { args: { icon: null, children: 'A plain message with no icon.' } };

export const Composed: Story = {
  render: () => (
    <QelBanner.Root variant="success">
      <QelBanner.Title>Data moved successfully</QelBanner.Title>
      <QelBanner.Description>Transactions were moved into this account from another account.</QelBanner.Description>
      <QelBanner.Actions>
        <QelButton variant="text" size="xs">
          Undo
        </QelButton>
        <QelIconButton variant="default" size="xs" accessibilityLabel="Dismiss">
          <QelXIcon />
        </QelIconButton>
      </QelBanner.Actions>
    </QelBanner.Root>
  ),
};
