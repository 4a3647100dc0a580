import type { Decorator } from '@storybook/react-native';
import { View } from 'react-native';

/** Shows a story padded, on the colour of a card. */
export const onCard: Decorator = (Story) => (
  <View className="bg-background-primary p-md">
    <Story />
  </View>
);
