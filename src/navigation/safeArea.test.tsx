import { fireEvent, screen as view } from '@testing-library/react-native';
import { Dimensions, Platform, StyleSheet, type ViewProps } from 'react-native';
import { renderNavigation, settle } from '@test/renderNavigation';
import { Screen } from '@/components/kit/layout/Screen';
import { ScreenFooter } from '@/components/kit/layout/ScreenFooter';
import { SectionList } from '@/components/kit/lists/SectionList';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { Text } from '@/components/kit/text/Text';
import { PageBody } from '@/components/pages/PageBody';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { createNavigationRoute, registerRoute } from './createNavigationRoute';
import { layer } from './layer/commands';
import { screen, setUpTrial, splitRoot, stack, tabsRoot } from './layer/trial.fixtures';
import { hideHeader } from './presets';

const Editor = () => (
  <ScreenFooter>
    <Text>Save</Text>
  </ScreenFooter>
);
const Copier = () => {
  const toast = useToast(QelToast, { timeout: 60_000 });
  return (
    <>
      <Text onPress={() => toast.open({ title: 'Copied!' })}>Copy</Text>
      <Editor />
    </>
  );
};
const Question = () => <SlideOverModal title="Delete it?" />;
const Page = () => (
  <PageBody>
    <Text>End of the Page</Text>
  </PageBody>
);
const List = () => (
  <SectionList sections={[{ data: ['End of the List'] }]} renderItem={({ item }) => <Text>{item}</Text>} />
);
const withFooter = (Content: typeof Page) => () => (
  <Screen>
    <Content />
    <Editor />
  </Screen>
);

/** What the views around a text keep free on that side. */
function getRoom(text: string, side: 'paddingTop' | 'paddingBottom') {
  let room = 0;
  for (let node = view.getByText(text).parent; node; node = node.parent) {
    const styles = [node.props.style, node.props.contentContainerStyle] as object[];
    for (const style of styles) room += Number(StyleSheet.flatten(style)?.[side as never] ?? 0);
  }
  return room;
}

function findAround(text: string, fits: (props: ViewProps) => boolean) {
  let node = view.getByText(text);
  while (!fits(node.props) && node.parent) node = node.parent;
  return node;
}

function getToastInsets() {
  const insetsOf = ({ style }: ViewProps) => StyleSheet.flatten(style);
  return insetsOf(findAround('Copied!', (props) => insetsOf(props)?.bottom !== undefined).props);
}

beforeEach(async () => {
  jest.useFakeTimers();
  setUpTrial();
  registerRoute(createNavigationRoute(Editor, { routeName: 'Editor' }));
  registerRoute(createNavigationRoute(Copier, { routeName: 'Copier' }));
  registerRoute(createNavigationRoute(Question, { routeName: 'Question', options: hideHeader }));
  registerRoute(createNavigationRoute(Page, { routeName: 'Page' }));
  registerRoute(createNavigationRoute(List, { routeName: 'List' }));
  registerRoute(createNavigationRoute(withFooter(Page), { routeName: 'Page above a Footer' }));
  registerRoute(createNavigationRoute(withFooter(List), { routeName: 'List above a Footer' }));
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

test('a toast stands above whatever is pinned below the screen in front, also once that has closed', async () => {
  const layOut = (text: string, height: number) =>
    settle(() =>
      fireEvent(
        findAround(text, ({ onLayout }) => !!onLayout),
        'layout',
        { nativeEvent: { layout: { height } } },
      ),
    );

  await settle(() => layer.dismissAllModals());
  await settle(() => layer.popToRoot('Home stack'));
  await settle(() => layer.push('Home stack', screen('Page', { options: { bottomTabs: { visible: false } } })));
  await settle(() => layer.showModal(stack('Copier', 'copier')));
  await layOut('Save', 120);
  await settle(() => fireEvent.press(view.getByText('Copy')));
  expect(getToastInsets()?.bottom).toBe(120 + 16);

  await settle(() => layer.dismissModal('copier'));
  // Only the home indicator is left.
  expect(getToastInsets()?.bottom).toBe(34 + 8);

  await settle(() => layer.pop('Home stack'));
  await layOut('Wallet', 84);
  expect(getToastInsets()?.bottom).toBe(84 + 16);
});

test('a toast stands in the middle of the screen in front, beside the menu of a wide window', async () => {
  await settle(() => Dimensions.set({ window: { width: 1024, height: 768, scale: 2, fontScale: 1 } }));
  await settle(() => layer.setRoot(splitRoot()));
  await settle(() => layer.push('DETAIL', screen('Copier')));
  await settle(() => fireEvent.press(view.getByText('Copy')));
  expect(getToastInsets()).toMatchObject({ left: 250 + 16, right: 16 });

  await settle(() => layer.showModal(stack('Page')));
  expect(getToastInsets()).toMatchObject({ left: 16, right: 16 });
});

test('a sheet’s buttons are clear of the status bar, under which only Android draws it', async () => {
  await settle(() => layer.showModal(stack('Question')));
  expect(getRoom('Delete it?', 'paddingTop')).toBe(Platform.OS === 'android' ? 47 : 0);
});

test.each([
  ['Page', 40, 50],
  ['List', 0, 34],
  ['Page above a Footer', 40, 40],
  ['List above a Footer', 0, 0],
])('the end of a %s scrolls clear of the home indicator, which only a modal has', async (name, inTab, inModal) => {
  await settle(() => layer.dismissAllModals());
  await settle(() => layer.push('Home stack', screen(name)));
  expect(getRoom(`End of the ${name.split(' ')[0]}`, 'paddingBottom')).toBe(inTab);
  await settle(() => layer.pop('Home stack'));
  await settle(() => layer.showModal(stack(name)));
  expect(getRoom(`End of the ${name.split(' ')[0]}`, 'paddingBottom')).toBe(inModal);
});

test('an Android phone stays upright, also in a modal', async () => {
  await settle(() => layer.showModal(stack('Question')));
  const modal = view.container.queryAll(({ props }) => props.stackPresentation === 'modal')[0];
  expect(modal?.props.screenOrientation).toBe(Platform.OS === 'android' ? 'portrait' : undefined);
});
