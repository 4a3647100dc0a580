import { screen as view } from '@testing-library/react-native';
import { Platform, StyleSheet } from 'react-native';
import { renderNavigation, settle } from '@test/renderNavigation';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { Text } from '@/components/kit/text/Text';
import { createNavigationRoute, registerRoute } from './createNavigationRoute';
import { layer } from './layer/commands';
import { screen, setUpTrial, stack, tabsRoot } from './layer/trial.fixtures';
import { hideHeader } from './presets';

const Editor = () => (
  <ScreenFooter>
    <Text>Save</Text>
  </ScreenFooter>
);
const Question = () => <SlideOverModal title="Delete it?" />;

beforeEach(async () => {
  jest.useFakeTimers();
  setUpTrial();
  registerRoute(createNavigationRoute(Editor, { routeName: 'Editor' }));
  registerRoute(createNavigationRoute(Question, { routeName: 'Question', options: hideHeader }));
  await renderNavigation();
  await settle(() => layer.setRoot(tabsRoot()));
});

test.each([
  ['above the tab bar', 'off', () => layer.push('Home stack', screen('Editor'))],
  [
    'where the tab bar is hidden',
    'additive',
    () => layer.push('Home stack', screen('Editor', { options: { bottomTabs: { visible: false } } })),
  ],
  ['in a modal', 'additive', () => layer.showModal(stack('Editor'))],
])('a footer %s: the room for the home indicator is %s', async (_, bottom, open) => {
  await settle(open);
  const area = view.container.queryAll(({ type }) => type === 'RNCSafeAreaView').at(-1);
  expect(area?.props.edges).toMatchObject({ bottom });
});

test('a sheet’s buttons are clear of the status bar, under which only Android draws it', async () => {
  await settle(() => layer.showModal(stack('Question')));
  let room = 0;
  for (let node = view.getByText('Delete it?').parent; node; node = node.parent) {
    room += Number(StyleSheet.flatten(node.props.style as object)?.['paddingTop' as never] ?? 0);
  }
  expect(room).toBe(Platform.OS === 'android' ? 47 : 0);
});

test('an Android phone stays upright, also in a modal', async () => {
  await settle(() => layer.showModal(stack('Question')));
  const modal = view.container.queryAll(({ props }) => props.stackPresentation === 'modal')[0];
  expect(modal?.props.screenOrientation).toBe(Platform.OS === 'android' ? 'portrait' : undefined);
});
