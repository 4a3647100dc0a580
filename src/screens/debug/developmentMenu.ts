import { DevSettings } from 'react-native';
import { layer } from '@/navigation/layer/commands';
import { isWeb } from '@/platform/device';
import { onAppStart } from '@/state/listeners';
import { getTheme } from '@/state/selectors';
import { catalogueLayout } from './catalogueLayout';

export function addDevelopmentMenu() {
  if (!__DEV__ || isWeb) return;
  onAppStart((_, { getState }) =>
    DevSettings.addMenuItem('Storybook', () => layer.showModal(catalogueLayout(getTheme(getState())))),
  );
}
