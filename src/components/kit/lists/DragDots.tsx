import { View } from 'react-native';
import { Icon } from '../media/Icon';

/** Shows that a row can be held and dragged. */
export function DragDots() {
  return (
    <View testID="drag-dots" className="mr-sm">
      <Icon name="grip-vertical" size={18} color="content.secondary" />
    </View>
  );
}
