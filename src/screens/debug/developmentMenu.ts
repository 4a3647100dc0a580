import { DevSettings } from 'react-native';
import { layer } from '@/navigation/layer/commands';
import { navigation } from '@/navigation/navigation';
import { onAppStart } from '@/state/listeners';
import { setUiThemePreference } from '@/state/persistentUi/slice';
import { getTheme, getUiTheme } from '@/state/selectors';
import { catalogueLayout } from './catalogueLayout';

export function addDevelopmentMenu() {
  if (!__DEV__) return;
  onAppStart((_, { dispatch, getState }) => {
    DevSettings.addMenuItem('Quorvan Debug', () => navigation.navigate('DebugSettings'));
    DevSettings.addMenuItem('Quorvan Settings', () => navigation.navigate('Settings'));
    DevSettings.addMenuItem('Storybook', () => layer.showModal(catalogueLayout(getTheme(getState()))));
    DevSettings.addMenuItem('Toggle Light/Dark Mode', () =>
      dispatch(setUiThemePreference(getUiTheme(getState()) === 'light' ? 'dark' : 'light')),
    );
    DevSettings.addMenuItem('Reset Navigation State', () => DevSettings.reload());
  });
}
