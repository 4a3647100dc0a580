/*
 * Shows the invitation to set up business tracking, and separately the larger introduction
 * picture, in the component catalogue.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { fn } from 'storybook/test';
import { inView } from '@/catalogue/specimens';
import { BusinessEntitiesSetupCta } from './BusinessEntitiesSetupCta';
import { BusinessIntroPicture } from './pictures';

const meta = {
  component: BusinessEntitiesSetupCta,
  decorators: [inView('bg-background-primary p-default')],
  // Its pictures float.
  parameters: { visualDiff: false },
  args: { onPress: fn() },
} satisfies Meta<typeof BusinessEntitiesSetupCta>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};

/**
 * Replaces the component with the picture, so the shared onPress goes unused. At the full width of
 * 358 the picture is about 220 high, from its aspect ratio of 1.63.
 */
export const Introduction: Story = {
  render: () => (
    <View className="max-w-[358px]">
      <BusinessIntroPicture />
    </View>
  ),
};
