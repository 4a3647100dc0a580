import type { Decorator } from '@storybook/react-native';
import { View } from 'react-native';
import { ChartContext } from '@/components/charts/ChartContext';
import { ChartSharePreview } from './ChartSharePreview';

/** Shows a chart as it is shared, which is wider than a phone. */
export const inPreview = (hideAmounts = false): Decorator =>
  function Preview(Story) {
    return (
      <ChartContext value={{ isPreview: true, hideAmounts }}>
        <View className="h-80">
          <ChartSharePreview>
            <View className="bg-background-primary p-default">
              <Story />
            </View>
          </ChartSharePreview>
        </View>
      </ChartContext>
    );
  };
