import type { Meta, StoryObj } from '@storybook/react-native';
import { useSharedValue, makeMutable, useAnimatedStyle, withSpring } from 'react-native-reanimated';
import { inView } from '@/catalogue/specimens';
import { Text } from '../text/Text';
import { SwipeableCard } from './SwipeableCard';
import { SwipeableCardOverlay } from './SwipeableCardOverlay';

const meta = {
  component: SwipeableCardOverlay,
  decorators: [inView('bg-background-page p-xl')],
  args: { textAlign: 'left', title: 'Reviewed', icon: 'check', color: '#2b7a55', progress: makeMutable(0.6) },
  render: (args) => (
    <SwipeableCard style={{ height: 200 }}>
      <SwipeableCardOverlay {...args} />
    </SwipeableCard>
  ),
} satisfies Meta<typeof SwipeableCardOverlay>;
export default meta;

type Story = StoryObj<typeof meta>;

export const PartWay: Story = {};

export const PastThreshold: Story = { args: { textAlign: 'right', progress: makeMutable(1) } };

export const Draggable: Story = {
  render: function Dragging(args) {
    const progress = useSharedValue(0);
    const style = useAnimatedStyle(() => ({ transform: [{ translateX: progress.get() * 100 }] }));
    return (
      <SwipeableCard
        style={[{ height: 200 }, style]}
        onUpdate={({ translationX }) => {
          'worklet';
          progress.set(Math.max(0, translationX / 100));
        }}
        onDeactivate={() => {
          'worklet';
          progress.set(withSpring(0));
        }}
      >
        <Text className="p-default">Drag me to the right</Text>
        <SwipeableCardOverlay {...args} progress={progress} />
      </SwipeableCard>
    );
  },
};
