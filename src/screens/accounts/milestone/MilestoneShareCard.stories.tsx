/*
 * Shows the shareable milestone card in Storybook, with controls for its kind, colour, hidden
 * amounts and an absent threshold. The render component turns these args into sample event data,
 * runs that through the real content builder and hands the result to the card, so the stories
 * exercise the wording rules as well as the layout. Each story overrides at most one of the shared
 * args.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { MILESTONE_TYPE_CONTROL, sampleEventData } from './milestone.fixtures';
import { getNetWorthMilestoneCardContent, type MilestoneType } from './milestoneContent';
import { MILESTONE_COLORS, type MilestoneColorId } from './milestoneLook';
import { MilestoneShareCard } from './MilestoneShareCard';

interface Props {
  milestoneType: MilestoneType;
  selectedColor: MilestoneColorId;
  dollarAmountsHidden: boolean;
  missingThreshold: boolean;
}

function ShareCardRender({ milestoneType, selectedColor, dollarAmountsHidden, missingThreshold }: Props) {
  // Spreading `false` adds nothing, so the sample's '100000' stays. With missingThreshold set,
  // null wins because it is spread last, and the dollar headline turns into the "all time high"
  // one.
  const eventData = { ...sampleEventData(milestoneType), ...(missingThreshold && { threshold: null }) };
  const content = getNetWorthMilestoneCardContent(eventData, { dollarAmountsHidden });
  return (
    <View className="items-center p-gutter">
      <MilestoneShareCard content={content} selectedColor={selectedColor} />
    </View>
  );
}

const meta = {
  component: ShareCardRender,
  args: { milestoneType: 'dollar', selectedColor: 'orange', dollarAmountsHidden: false, missingThreshold: false },
  argTypes: {
    milestoneType: MILESTONE_TYPE_CONTROL,
    selectedColor: { control: 'select', options: MILESTONE_COLORS.map(({ id }) => id) },
  },
} satisfies Meta<typeof ShareCardRender>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Percentage: Story = { args: { milestoneType: 'percentage' } };
export const ZeroCrossing: Story = { args: { milestoneType: 'zero_crossing' } };
export const DollarAmountsHidden: Story = { args: { dollarAmountsHidden: true } };
export const MissingThreshold: Story = { args: { missingThreshold: true } };
