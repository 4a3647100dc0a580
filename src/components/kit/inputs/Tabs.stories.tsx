/*
 * Shows a working set of tabs with their panels. No `index` is passed, so `Tabs` keeps the active
 * one itself.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { inView } from '@/catalogue/specimens';
import { Text } from '../text/Text';
import { Tabs, Tab, TabPanel } from './Tabs';

/**
 * Mapped twice, once for the tabs and once for the panels. A tab opens the panel with the same
 * `index`, so both loops must keep the same order.
 */
const TITLES = ['Summary', 'History', 'Notes'];

const meta = {
  component: Tabs,
  decorators: [inView('bg-background-primary')],
} satisfies Meta<typeof Tabs>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {
  render: (args) => (
    <Tabs {...args}>
      <View role="tablist" className="flex-row">
        {TITLES.map((title, index) => (
          <Tab key={title} index={index}>
            {({ color }) => (
              <Text fontStyle="medium" color={color}>
                {title}
              </Text>
            )}
          </Tab>
        ))}
      </View>
      {TITLES.map((title, index) => (
        <TabPanel key={title} index={index}>
          <Text className="p-default">{title} goes here.</Text>
        </TabPanel>
      ))}
    </Tabs>
  ),
};
