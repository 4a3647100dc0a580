/*
 * Draws a small sheet with four bars of differing width, an arrow and the mark in a circle, as
 * decoration without props or state.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { MarkCircle } from '@/components/kit/feedback/MarkCircle';

/** A sheet of rows on its way into the app. */
export function ImportDataGraphic() {
  // Hidden from screen readers, since the picture has nothing to tell that could be read aloud.
  return (
    <View aria-hidden className="flex-row items-center gap-default">
      <View className="w-18 gap-xs rounded-lg bg-background-primary p-sm shadow-md">
        <Icon name="sheet" size={22} color="content.success" />
        {['w-full', 'w-3/4', 'w-full', 'w-1/2'].map((width, index) => (
          <View key={index} className={`h-1 rounded-full bg-background-tertiary ${width}`} />
        ))}
      </View>
      <Icon name="arrow-right" size={24} color="gray9" />
      <MarkCircle size={64} padding={16} />
    </View>
  );
}
