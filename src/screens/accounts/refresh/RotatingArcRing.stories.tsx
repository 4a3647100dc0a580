/*
 * Shows the ring for a single state with adjustable controls, at a fixed half, and once for each
 * refresh state. The states come from the generated enum, so a new one appears in the select
 * control and the gallery without a change here.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { ForceRefreshAccountState } from '@common/generated/graphql';
import { inView } from '@/catalogue/specimens';
import { QelText } from '@/components/qel/QelText';
import { RotatingArcRing } from './RotatingArcRing';

const STATES = Object.values(ForceRefreshAccountState);

const meta = {
  component: RotatingArcRing,
  decorators: [inView('items-start p-gutter')],
  args: { state: ForceRefreshAccountState.REQUESTING_DATA },
  argTypes: {
    state: { control: 'select', options: STATES },
    percent: { control: { type: 'range', min: 0, max: 1, step: 0.05 } },
  },
} satisfies Meta<typeof RotatingArcRing>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
export const HalfProgress: Story = { args: { percent: 0.5 } };
/**
 * No percent is passed, so each ring shows the fraction that stagePercent gives its state.
 */
export const Gallery: Story = {
  render: () => (
    <View className="w-full flex-row flex-wrap gap-xl">
      {STATES.map((state) => (
        <View key={state} className="items-center gap-xs">
          <RotatingArcRing state={state} />
          <QelText size="xs">{state}</QelText>
        </View>
      ))}
    </View>
  ),
};
