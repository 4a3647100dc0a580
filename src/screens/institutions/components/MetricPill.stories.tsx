/*
 * Shows the rating meter with an adjustable value, and then every whole rating from 0 to 4 in one
 * column.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inView } from '@/catalogue/specimens';
import { Text } from '@/components/kit/text/Text';
import { MetricPill } from './MetricPill';

const meta = {
  component: MetricPill,
  decorators: [inView('p-default')],
  args: { value: 3 },
  argTypes: { value: { control: { type: 'range', min: 0, max: 4, step: 1 } } },
} satisfies Meta<typeof MetricPill>;
export default meta;

export const Default: StoryObj<typeof meta> = {};

/**
 * The colour index is the value / 4 * 3, rounded down: 0 and 1 give poor, 2 gives fair (1.5), 3
 * good (2.25) and 4 great. Only the fill tells 0 from 1.
 */
export const AllValues: StoryObj<typeof meta> = {
  render: () => (
    <View className="gap-default">
      {[0, 1, 2, 3, 4].map((value) => (
        <View key={value} className="flex-row items-center gap-sm">
          <Text size="small" color="content.secondary" className="w-6">
            {value}
          </Text>
          <MetricPill value={value} />
        </View>
      ))}
    </View>
  ),
};
