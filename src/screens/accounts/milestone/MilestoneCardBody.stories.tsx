/*
 * Shows the milestone screen's body for each kind of milestone, without the share card that
 * MilestoneCard keeps under it. The harness holds the colour and the dollar switch in state, as
 * MilestoneCard does, so both controls work in the catalogue. Share and Done do nothing.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { noop } from 'es-toolkit';
import { useState } from 'react';
import { MILESTONE_TYPE_CONTROL, sampleEventData } from './milestone.fixtures';
import { MilestoneCardBody } from './MilestoneCardBody';
import { getNetWorthMilestoneCardContent, supportsDollarAmountToggle, type MilestoneType } from './milestoneContent';
import { DEFAULT_MILESTONE_COLOR } from './milestoneLook';

function CardBodyHarness({ milestoneType }: { milestoneType: MilestoneType }) {
  const [selectedColor, setSelectedColor] = useState(DEFAULT_MILESTONE_COLOR);
  const [dollarAmountsHidden, setDollarAmountsHidden] = useState(false);
  // Content and switch are derived from the same sample, so a change of milestone type updates
  // both together. The picked colour and the switch's position are separate state and don't follow
  // from the type.
  const eventData = sampleEventData(milestoneType);
  return (
    <MilestoneCardBody
      content={getNetWorthMilestoneCardContent(eventData, { dollarAmountsHidden })}
      showDollarToggle={supportsDollarAmountToggle(eventData)}
      dollarAmountsHidden={dollarAmountsHidden}
      onToggleDollarAmounts={setDollarAmountsHidden}
      selectedColor={selectedColor}
      onSelectColor={setSelectedColor}
      onShare={noop}
      onDismiss={noop}
    />
  );
}

const meta = {
  component: CardBodyHarness,
  parameters: { layout: 'fullscreen', visualDiff: false },
  args: { milestoneType: 'dollar' },
  argTypes: { milestoneType: MILESTONE_TYPE_CONTROL },
} satisfies Meta<typeof CardBodyHarness>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const Percentage: Story = { args: { milestoneType: 'percentage' } };
export const ZeroCrossing: Story = { args: { milestoneType: 'zero_crossing' } };
