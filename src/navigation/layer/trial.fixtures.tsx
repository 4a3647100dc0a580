/*
 * Registers a set of small screens, builds layouts out of them and records what the layer does
 * with them. `setUpTrial` has to run before a layout is shown, because the layouts refer to
 * screens by registered name only. Mounts and layer events collect in two module-wide arrays,
 * which `takeMounts` and `takeEvents` empty, so a caller that wants only its own entries drains
 * them first.
 */
import { once } from 'es-toolkit';
import { useEffect, useState, type ReactNode } from 'react';
import { ScrollView, TextInput, View } from 'react-native';
import type { IconName } from '@/components/kit/media/Icon';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { lightTheme } from '@/theme/Theme';
import { makeNavLeftButtonComponent } from '../bars/NavLeftButton';
import { createNavigationRoute, registerRoute } from '../createNavigationRoute';
import { setDefaultOptions } from '../defaultOptions';
import { addLayoutProcessors } from '../layoutProcessors';
import { registerComponent } from '../registerComponent';
import type { ScreenProps } from '../route';
import { useOnRouteFocus } from '../useOnRouteFocus';
import { useScrollToTop } from '../useScrollToTop';
import { layer } from './commands';
import { onLayerEvent } from './events';
import type { ComponentLayout, Layout, Options, Props } from './types';

/** Small screens on which the layer's tests and its story try it. None has the name of a real route. */
interface TrialProps extends ScreenProps {
  label?: string;
  onPick?: () => void;
}

const log: string[] = [];
const mounts: string[] = [];

/**
 * `Extra` gets the same props as the screen, so a passed label or callback reaches it too. With
 * the label 'by itself', Detail reads 'Body Detail by itself'; without one, just 'Body Detail'.
 */
function defineScreen(name: string, Extra?: (props: TrialProps) => ReactNode, options?: Options) {
  function TrialScreen(props: TrialProps) {
    // Starts again at 0 only when the screen is mounted anew, so the number on the button shows
    // whether a screen was kept.
    const [count, setCount] = useState(0);
    // `push` returns a number, and an effect may return only a cleanup function, hence `void`. The
    // empty list records mounts, not renders.
    useEffect(() => void mounts.push(name), []);
    return (
      <View className="flex-1 gap-sm p-gutter">
        <QelText>{[`Body ${name}`, props.label].filter(Boolean).join(' ')}</QelText>
        <QelButton onPress={() => setCount(count + 1)}>{`${name} count ${count}`}</QelButton>
        {Extra && <Extra {...props} />}
      </View>
    );
  }
  registerRoute(
    createNavigationRoute(TrialScreen, {
      routeName: name,
      // The spread is shallow: a `topBar` in `options` would replace the title as a whole.
      options: () => ({ topBar: { title: { text: `${name} title` } }, ...options }),
    }),
  );
}

function PushOnMount({ componentId }: TrialProps) {
  useEffect(() => layer.push(componentId, screen('Detail', { passProps: { label: 'by itself' } })), [componentId]);
  return null;
}

function FocusCount() {
  const [count, setCount] = useState(0);
  useOnRouteFocus(() => setCount(count + 1));
  return <QelText>{`Focused ${count} times`}</QelText>;
}

function TopCount() {
  const [count, setCount] = useState(0);
  useScrollToTop(() => ({ scrollTo: () => setCount(count + 1) }));
  return <QelText>{`${count} times to the top`}</QelText>;
}

function LongList() {
  return (
    <ScrollView testID="long-list">
      {Array.from({ length: 80 }, (_, index) => (
        <QelText key={index}>{`Row ${index}`}</QelText>
      ))}
    </ScrollView>
  );
}

/**
 * Needs the layout of `tabsRoot` with Home as its first tab, since index 0 selects by position
 * while the push goes by stack id.
 */
export function openAboveHome() {
  layer.mergeOptions('TABS', { sideMenu: { left: { visible: false } } });
  layer.push('Home stack', screen('Other'));
  layer.mergeOptions('TABS', { bottomTabs: { currentTabIndex: 0 } });
}

function Note({ text }: { text: string }) {
  return <QelText className="self-center">{`Note ${text}`}</QelText>;
}
Note.componentName = 'Note';

/**
 * `satisfies` checks the icon names yet keeps the keys literal, so `TabName` is the union of these
 * names.
 */
const TAB_ICONS = {
  Home: 'home',
  Wallet: 'layers',
  Plan: 'map',
  Aims: 'target',
  Pusher: 'plus',
  Listener: 'bell',
} satisfies Record<string, IconName>;
type TabName = keyof typeof TAB_ICONS;

export const screen = (name: string, rest?: Partial<ComponentLayout>) => ({ component: { name, ...rest } });

/**
 * The id goes to the screen, not to the stack, which carries none here.
 */
export const stack = (name: string, id?: string, passProps?: Props, options?: Options) => ({
  stack: { children: [screen(name, { id, passProps, options })] },
});

/**
 * The stack's id follows from the name: 'Home' gives 'Home stack', the target of the push in
 * `openAboveHome`.
 */
function tab(name: TabName) {
  const id = `${name} stack`;
  const first = screen(name, { options: { topBar: { leftButtons: [makeNavLeftButtonComponent(id)] } } });
  return { stack: { id, children: [first], options: { bottomTab: { text: name, icon: TAB_ICONS[name] } } } };
}

export function tabsRoot(names: TabName[] = ['Home', 'Wallet', 'Plan']): Layout {
  return {
    sideMenu: { id: 'MENU', left: screen('Menu'), center: { bottomTabs: { id: 'TABS', children: names.map(tab) } } },
  };
}

export function splitRoot(): Layout {
  const detail = { stack: { id: 'DETAIL', children: [screen('Home')] } };
  return { splitView: { master: stack('Menu'), detail, options: { splitView: { maxWidth: 250 } } } };
}

/** What the layer has told since the last call. */
export const takeEvents = () => log.splice(0);
/** The screens that have mounted since the last call. */
export const takeMounts = () => mounts.splice(0);

/**
 * `once` keeps a second call from registering the screens and adding the event listeners again.
 */
export const setUpTrial = once(() => {
  for (const name of ['Home', 'Wallet', 'Plan', 'Aims', 'Gate', 'Other', 'Second']) defineScreen(name);
  defineScreen('Detail', ({ onPick }) => <QelButton onPress={onPick}>Pick</QelButton>);
  defineScreen('Form', () => <TextInput aria-label="Field" />);
  defineScreen('Menu', () => <QelButton onPress={openAboveHome}>Open above Home</QelButton>);
  defineScreen('Long', LongList, { bottomTabs: { visible: false } });
  defineScreen('Pusher', PushOnMount);
  defineScreen('Listener', () => (
    <>
      <FocusCount />
      <TopCount />
    </>
  ));
  registerComponent(Note);

  addLayoutProcessors();
  setDefaultOptions(lightTheme);
  // Entries are short strings such as 'will Home', 'did Home' and 'left Home'; a dismissed modal
  // is logged without a name.
  onLayerEvent('willAppear', ({ componentName }) => log.push(`will ${componentName}`));
  onLayerEvent('didAppear', ({ componentName }) => log.push(`did ${componentName}`));
  onLayerEvent('didDisappear', ({ componentName }) => log.push(`left ${componentName}`));
  onLayerEvent('modalDismissed', () => log.push('dismissed'));
});
