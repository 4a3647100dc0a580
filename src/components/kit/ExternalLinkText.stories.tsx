/*
 * Shows a text link labelled "Terms of use" in a padded box, with a placeholder address as its
 * target.
 */
import type { Meta, StoryObj } from '@storybook/react-native';
import { View } from 'react-native';
import { ExternalLinkText } from './ExternalLinkText';

const meta = {
  component: ExternalLinkText,
  decorators: [
    (Story) => (
      <View className="p-default">
        <Story />
      </View>
    ),
  ],
  args: { link: 'https://example.com', children: 'Terms of use' },
} satisfies Meta<typeof ExternalLinkText>;
export default meta;

type Story = StoryObj<typeof meta>;

export const Default: Story = {};
