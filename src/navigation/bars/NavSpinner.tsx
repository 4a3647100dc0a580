/*
 * Registers a centred spinner, whose componentName useNavigationButtonOptions puts into the layout
 * of a pending button.
 */
import { View } from 'react-native';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { registerComponent } from '../registerComponent';

function Spinner() {
  return (
    <View className="h-11 w-11 items-center justify-center">
      <QelSpinner />
    </View>
  );
}
Spinner.componentName = 'NavSpinner';

export const NavSpinner = registerComponent(Spinner);
