/*
 * Runs the layer's commands in a rendered app and checks what is on the screen, which screens have
 * mounted, and which events were told in which order. Before each test a root with Gate alone
 * gives way to the tab root, so the tests start from the same tree. The records of events and
 * mounts are emptied when they are taken, so a test takes them once to drop what came before and
 * again to see what its own step caused. Steps mostly run inside `settle`, which brings a
 * transition to its end; plain `act` leaves one open.
 */
import { act, fireEvent, screen as view } from '@testing-library/react-native';
import { DeviceEventEmitter, Dimensions, Platform } from 'react-native';
import { renderNavigation, settle } from '@test/renderNavigation';
import { disableGestures } from '../presets';
import { layer } from './commands';
import { onLayerEvent } from './events';
import { getItem } from './items';
import {
  openAboveHome,
  screen,
  setUpTrial,
  splitRoot,
  stack,
  tabsRoot,
  takeEvents,
  takeMounts,
} from './trial.fixtures';

/**
 * Searches by role and accessible name and throws unless exactly one element matches, so a press
 * also proves that its button is there and not hidden.
 */
const press = (name: string, role = 'button') => settle(() => fireEvent.press(view.getByRole(role, { name })));
const pressTab = (name: string) => press(name, 'tab');
/**
 * Sends the event that React Native's BackHandler listens to on Android.
 */
const pressBack = () => settle(() => DeviceEventEmitter.emit('hardwareBackPress'));
/**
 * Empties the whole record, not just the "did" entries: a later check in the same test starts from
 * nothing.
 */
const appearances = () => takeEvents().filter((event) => event.startsWith('did '));
const expectShown = (text: string) => expect(view.getByText(text)).toBeOnTheScreen();
/**
 * Hidden elements count here, so a screen that is merely covered or lies in another tab fails the
 * check. It has to be unmounted.
 */
const expectGone = (text: string) => expect(view.queryByText(text, { includeHiddenElements: true })).toBeNull();

const nativeViews = (...types: string[]) => view.container.queryAll(({ type }) => types.includes(type));
/**
 * Takes the id that a layout was given. Without a match the result is undefined in spite of the
 * `!`, and the event sent to it fails the test.
 */
const nativeScreen = (id: string) => nativeViews('RNSScreen').find(({ props }) => props.screenId === id)!;
/**
 * Gives the titles of all mounted headers, also of screens beneath the front one, which is why the
 * tests look for a title among them.
 */
const barTitles = () => nativeViews('RNSScreenStackHeaderConfig').map(({ props }) => props.title as string);
/**
 * Screens presented other than by a push, in the order of the tree: with two modals open, index 1
 * is the upper one. A missing presentation counts as a push.
 */
const sheets = () =>
  nativeViews('RNSScreen', 'RNSModalScreen').filter(({ props }) => (props.stackPresentation ?? 'push') !== 'push');

let app: Awaited<ReturnType<typeof renderNavigation>>;

beforeEach(async () => {
  // Has to come before the render, so that the timers which the layer starts for its transitions
  // are fake ones too.
  jest.useFakeTimers();
  setUpTrial();
  app = await renderNavigation();
  // Gives the tab root a screen to replace, so that its arrival also tells of one that is left.
  await settle(() => layer.setRoot(screen('Gate')));
  takeEvents();
  takeMounts();
  // Its events and mounts stay in the record on purpose: some tests check them, and the others
  // take them away or look at the last entry.
  await settle(() => layer.setRoot(tabsRoot()));
});

describe('events', () => {
  test('only the screen in front is told of: a root, a tab, a push and a pop', async () => {
    // These come from the tab root that was set before the test.
    expect(takeEvents()).toEqual(['will Home', 'left Gate', 'did Home']);
    await pressTab('Wallet');
    expect(takeEvents()).toEqual(['will Wallet', 'left Home', 'did Wallet']);
    await settle(() => layer.push('Wallet stack', screen('Detail', { id: 'D' })));
    expect(takeEvents()).toEqual(['will Detail', 'left Wallet', 'did Detail']);
    await settle(() => layer.pop('D'));
    expect(takeEvents()).toEqual(['will Wallet', 'left Detail', 'did Wallet']);
  });

  test('"did appear" waits for the end of a push, and a swipe back is told like a pop', async () => {
    takeEvents();
    // With `act` the transition stays open: `announce` has told "will appear" at once and holds
    // the rest back.
    await act(() => layer.push('Home stack', screen('Detail', { id: 'D' })));
    expect(takeEvents()).toEqual(['will Detail']);
    // The native end of the transition releases what was held, without waiting for the time limit.
    await fireEvent(nativeScreen('D'), 'appear');
    expect(takeEvents()).toEqual(['left Home', 'did Detail']);
    // This is how the native side reports a swipe: the screen has already gone there, and the tree
    // has to follow.
    await settle(() => fireEvent(nativeScreen('D'), 'dismissed', { nativeEvent: { dismissCount: 1 } }));
    expect(takeEvents()).toEqual(['will Home', 'left Detail', 'did Home']);
  });

  test.each([
    ['a command', () => layer.dismissModal('M2')],
    ['a swipe', () => fireEvent(sheets()[1]!, 'dismissed', { nativeEvent: { dismissCount: 1 } })],
  ])('a modal that is closed by %s is told last, after the revealed screen', async (_how, close) => {
    await settle(() => layer.showModal(stack('Other', 'M1')));
    await settle(() => layer.showModal(stack('Second', 'M2')));
    takeEvents();
    await settle(close);
    // `announce` tells of dismissed modals after both screens, so a listener to "dismissed"
    // already finds the revealed screen in front.
    expect(takeEvents()).toEqual(['will Other', 'left Second', 'did Other', 'dismissed']);
  });

  // Both commands change the tree before anything is drawn. Home is in front before and after, so
  // there is no change to tell.
  test('a modal shown and dismissed in one turn is never told of', async () => {
    takeEvents();
    await settle(() => {
      layer.showModal(stack('Other', 'M'));
      layer.dismissModal('M');
    });
    expect(takeEvents()).toEqual([]);
  });

  test('a listener added on mount hears the first appearance, and each return', async () => {
    await settle(() => layer.showModal(stack('Listener', 'M')));
    expectShown('Focused 1 times');
    await settle(() => layer.push('M', screen('Detail', { id: 'D' })));
    await settle(() => layer.pop('D'));
    expectShown('Focused 2 times');

    // A new root mounts a new Listener, so its count begins again at 1 and doesn't go on from the
    // modal's 2.
    await settle(() => layer.setRoot(screen('Listener')));
    expectShown('Focused 1 times');
    await settle(() => layer.setRoot(tabsRoot(['Home', 'Listener'])));
    await pressTab('Listener');
    expectShown('Focused 1 times');
  });

  test('listeners may give commands, and one that throws does not stop the others', async () => {
    // The faulty listener is added first, so the second one hears the event only because `emit`
    // catches the error of each listener by itself. The check for Gate keeps the modal's own
    // appearance from opening another modal.
    const stops = [
      onLayerEvent('didAppear', () => {
        throw new Error('A faulty listener');
      }),
      onLayerEvent(
        'didAppear',
        ({ componentName }) => componentName === 'Gate' && layer.showModal(stack('Other', 'M')),
      ),
    ];
    await settle(() => layer.setRoot(stack('Gate')));
    // The modal is asked for while Gate's appearance is being told, so its own transition gets a
    // second turn to finish.
    await settle();
    stops.forEach((stop) => stop());
    expect(appearances().at(-1)).toBe('did Other');

    const stop = onLayerEvent('modalDismissed', () => layer.setRoot(tabsRoot()));
    await settle(() => layer.dismissModal('M'));
    stop();
    // Closing the modal brings Gate in front before the listener sets the new root, hence only the
    // last appearance counts.
    expect(appearances().at(-1)).toBe('did Home');
  });
});

describe('tabs', () => {
  test('a tab mounts when it is first selected, and only then', async () => {
    // The selected tab and the side menu are there from the start; the other tabs wait.
    expect(takeMounts().sort()).toEqual(['Home', 'Menu']);
    for (const name of ['Wallet', 'Home', 'Wallet']) await pressTab(name);
    expect(takeMounts()).toEqual(['Wallet']);
  });

  test('a tab that was never shown can be pushed to', async () => {
    // The push goes into the state of a stack whose navigator has never mounted. Selecting index 2
    // in the same turn must then show Plan's stack with Detail already on it.
    await settle(() => {
      layer.push('Plan stack', screen('Detail'));
      layer.mergeOptions('TABS', { bottomTabs: { currentTabIndex: 2 } });
    });
    expectShown('Body Detail');
    await settle(() => layer.popToRoot('Plan stack'));
    expectShown('Body Plan');
  });

  test('the same order acts each time it is given', async () => {
    for (const from of ['Plan', 'Wallet']) {
      await pressTab(from);
      await settle(openAboveHome);
      expect(appearances().at(-1)).toBe('did Other');
      // An id of a stack pops its top screen. Home is in front again, so the next round gives the
      // same order from another tab and must get the same result.
      await settle(() => layer.pop('Home stack'));
      expect(appearances()).toEqual(['did Home']);
    }
  });

  // Wallet is at index 1, so the push onto the first tab records a detour with the id D and
  // Wallet's tab. Closing D itself follows the detour back to Wallet, while a press on the Home
  // tab asks for Home and ends there.
  test.each([
    ['a command', 'Wallet', () => layer.pop('D')],
    ['a swipe', 'Wallet', () => fireEvent(nativeScreen('D'), 'dismissed', { nativeEvent: { dismissCount: 1 } })],
    ['its tab', 'Home', () => fireEvent.press(view.getByRole('tab', { name: 'Home' }))],
  ])('what was opened above the first tab, closed by %s, leads to %s', async (_how, expected, close) => {
    await pressTab('Wallet');
    await settle(() => layer.pushOntoFirstTab('TABS', screen('Detail', { id: 'D' })));
    await settle(close);
    expect(appearances().at(-1)).toBe(`did ${expected}`);
    expectGone('Body Detail');
  });

  test('pressing the selected tab returns to its first screen, which has kept its state', async () => {
    // Raises the count to 1, a state that is lost if Home is mounted anew.
    await press('Home count 0');
    await settle(() => layer.push('Home stack', screen('Detail')));
    await pressTab('Home');
    expectGone('Body Detail');
    expectShown('Home count 1');
  });

  test('pressing the selected tab on its first screen takes that back to its beginning', async () => {
    await settle(() => layer.setRoot(tabsRoot(['Home', 'Listener'])));
    await pressTab('Listener');
    expectShown('0 times to the top');
    await pressTab('Listener');
    expectShown('1 times to the top');
    // With Detail on top, the press only returns to the first screen. Coming back from Home only
    // selects the tab. Neither counts as a press on the first screen, so the number stays at 1.
    await settle(() => layer.push('Listener stack', screen('Detail')));
    await pressTab('Listener');
    await pressTab('Home');
    await pressTab('Listener');
    expectShown('1 times to the top');
  });

  test('a screen may hide the tab bar while it is in front', async () => {
    await settle(() => layer.push('Home stack', screen('Long', { id: 'L' })));
    expect(view.queryByRole('tab')).toBeNull();
    // The bar follows the options of the screen in front: Detail doesn't hide it, though Long is
    // still open beneath.
    await settle(() => layer.push('L', screen('Detail')));
    expect(view.getAllByRole('tab')).toHaveLength(3);
  });
});

describe('roots', () => {
  // Each command reads the tree that the one before has committed, so "G" can be pushed to before
  // it has ever been drawn.
  test('commands in the same turn reach the new root', async () => {
    await settle(() => {
      layer.setRoot(stack('Gate', 'G'));
      layer.push('G', screen('Detail'));
      layer.showModal(stack('Other'));
    });
    expect(appearances().at(-1)).toBe('did Other');
    await press('Close');
    expect(appearances()).toEqual(['did Detail']);
  });

  test('a new tab list keeps modals, the selected tab and the stacks that remain', async () => {
    await press('Home count 0');
    await pressTab('Wallet');
    await settle(() => layer.push('Wallet stack', screen('Detail')));
    await settle(() => layer.showModal(stack('Other')));
    await press('Other count 0');
    takeEvents();

    // The side menu has the id of the one that stands, so only the tab list changes. Wallet moves
    // from index 1 to 2 and Aims takes its old place: a selection kept by number would land on the
    // wrong tab.
    await settle(() => layer.setRoot(tabsRoot(['Home', 'Aims', 'Wallet'])));
    expectShown('Other count 1');
    // The modal was in front all along, so what changes beneath it is not told.
    expect(takeEvents()).toEqual([]);
    await press('Close');
    expect(appearances()).toEqual(['did Detail']);
    expect(view.queryByRole('tab', { name: 'Plan' })).toBeNull();
    await pressTab('Aims');
    expectShown('Body Aims');
    await pressTab('Home');
    expectShown('Home count 1');
    expect(view.getByText('Body Menu', { includeHiddenElements: true })).toBeTruthy();
  });

  test('when the selected tab is removed, the first takes its place', async () => {
    await pressTab('Plan');
    await settle(() => layer.setRoot(tabsRoot(['Home', 'Aims'])));
    expect(appearances().at(-1)).toBe('did Home');
  });

  test('another root closes modals and overlays, unless it is asked to keep them', async () => {
    await settle(async () => {
      layer.showModal(stack('Other'));
      await layer.showOverlay(screen('Note', { passProps: { text: 'saved' } }));
    });
    await press('Other count 0');
    // The split root is a different root, so `setRoot` builds a new page and only `keepModals`
    // saves what lies above. The count of 1 shows that the modal was not mounted again.
    await settle(() => layer.setRoot(splitRoot(), { keepModals: true }));
    expectShown('Other count 1');
    expect(view.getByText('Note saved', { includeHiddenElements: true })).toBeTruthy();

    await settle(() => layer.setRoot(screen('Gate')));
    expectGone('Body Other');
    expectGone('Note saved');
    // Modals that go with their root are not told as dismissed, unlike those closed by a command
    // or a swipe.
    expect(takeEvents()).not.toContain('dismissed');
  });

  // The second call finds Gate's page as the current root, not the side menu of the same id, so it
  // builds new tabs. Wallet doesn't mount, as the selection starts at the first tab again.
  test('a root that is replaced and set again in one turn starts afresh', async () => {
    await pressTab('Wallet');
    takeMounts();
    await settle(() => {
      layer.setRoot(screen('Gate'));
      layer.setRoot(tabsRoot());
    });
    expect(takeMounts().sort()).toEqual(['Home', 'Menu']);
  });

  test('the split view hides and shows its menu, and its detail can be replaced', async () => {
    await settle(() => Dimensions.set({ window: { width: 1024, height: 768, scale: 2, fontScale: 1 } }));
    await settle(() => layer.setRoot(splitRoot()));
    // "hidden" is given twice to show that the mode is set and not toggled.
    for (const displayMode of ['hidden', 'hidden', 'visible'] as const) {
      // The option is aimed at the detail, but `mergeOptions` also lays it on the nearest split
      // view above that id, which is what holds the menu.
      await settle(() => layer.mergeOptions('DETAIL', { splitView: { displayMode } }));
      expect(view.queryByText('Body Menu') !== null).toBe(displayMode === 'visible');
    }
    await settle(() => {
      layer.push('DETAIL', screen('Detail'));
      // Replaces the whole stack, so Home and the Detail pushed just before both go.
      layer.setStackRoot('DETAIL', screen('Aims'));
    });
    expectShown('Body Aims');
    expectGone('Body Home');
  });

  test('the tree survives a remount of the container', async () => {
    await pressTab('Wallet');
    await settle(() => layer.push('Wallet stack', screen('Detail')));
    await settle(() => layer.showModal(stack('Other')));
    await app.remount();
    await settle();
    // Closing the modal uncovers Detail only if the selected tab and its stack came through the
    // remount as well.
    await press('Close');
    expectShown('Body Detail');
  });
});

describe('stacks and modals', () => {
  test('a lower modal can be dismissed; iOS keeps its sheet until the upper one goes', async () => {
    await settle(() => {
      layer.showModal(stack('Other', 'M1'));
      layer.showModal(stack('Second', 'M2'));
      layer.push('M2', screen('Detail', { id: 'D' }));
    });
    takeEvents();
    await settle(() => layer.dismissModal('M1'));
    // Told at once on every platform, also where the sheet stays. Detail in M2 remains in front,
    // so no screen appears or leaves.
    expect(takeEvents()).toEqual(['dismissed']);
    // On iOS M1 keeps its route, marked as gone, since a sheet can't be taken out from under
    // another.
    expect(sheets()).toHaveLength(Platform.OS === 'ios' ? 2 : 1);
    // The id of a screen pushed in a modal closes that whole modal. M1, already marked, goes along
    // with M2.
    await settle(() => layer.dismissModal('D'));
    expect(sheets()).toHaveLength(0);
  });

  test('a screen that has gone is forgotten, and commands aimed at it do nothing', async () => {
    await settle(() => layer.showModal(stack('Other', 'M')));
    await settle(() => layer.dismissAllModals());
    expect(getItem('M')).toBeUndefined();
    takeEvents();
    await settle(() => {
      layer.push('M', screen('Detail'));
      layer.pop('M');
      layer.dismissModal('M');
      layer.mergeOptions('M', { bottomTabs: { currentTabIndex: 1 } });
      layer.updateProps('M', { label: 'late' });
    });
    expect(takeEvents()).toEqual([]);
    // A late update must not bring the item back: props and options are merged only into an item
    // that still exists.
    expect(getItem('M')).toBeUndefined();
  });

  test.each([
    ['a modal', () => layer.showModal(stack('Pusher'))],
    ['a root', () => layer.setRoot(stack('Pusher'))],
    ['a tab', () => layer.setRoot({ bottomTabs: tabsRoot(['Pusher', 'Home']).sideMenu?.center.bottomTabs })],
  ])('the first screen of %s can push while it mounts', async (_where, show) => {
    // Clears the tabs away first, so that Pusher's own push can't end up in one of their stacks.
    await settle(() => layer.setRoot(screen('Gate')));
    await settle(show);
    expectShown('Body Detail by itself');
  });

  test('a whole stack can be pushed, and goes with its first screen', async () => {
    // In development the library remarks that the two stacks name their routes alike.
    jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
    await settle(() => layer.push('Home stack', stack('Other', 'O')));
    await settle(() => layer.push('O', screen('Detail', { id: 'D' })));
    await settle(() => layer.pop('D'));
    // "O" is down to its first screen here, so the pop takes the inner stack off the outer one.
    await settle(() => layer.pop('O'));
    // The first entry is left out: it is Home's appearance from the setup.
    expect(appearances().slice(1)).toEqual(['did Other', 'did Detail', 'did Other', 'did Home']);
  });

  test('quick commands keep their order', async () => {
    await settle(() => {
      // Odd screens are popped right after their push, which leaves D0, D2, D4, D6 and D8. So 8 is
      // on top, and one more pop shows 6.
      for (let index = 0; index < 10; index++) {
        layer.push('Home stack', screen('Detail', { id: `D${index}`, passProps: { label: `${index}` } }));
        if (index % 2) layer.pop(`D${index}`);
      }
    });
    expectShown('Body Detail 8');
    await settle(() => layer.pop('Home stack'));
    expectShown('Body Detail 6');
  });

  (Platform.OS === 'android' ? test : test.skip)('the back button pops, then dismisses, unless forbidden', async () => {
    await settle(() => layer.showModal(stack('Other', 'M')));
    await settle(() => layer.push('M', screen('Detail')));
    await pressBack();
    expectGone('Body Detail');

    // Back now has no effect on the modal, until the later merge allows it again.
    await settle(() => layer.mergeOptions('M', disableGestures));
    await pressBack();
    expect(sheets()).toHaveLength(1);
    await settle(() => layer.mergeOptions('M', { hardwareBack: { dismissModalOnPress: true } }));
    await pressBack();
    expect(sheets()).toHaveLength(0);
  });
});

describe('options and props', () => {
  test("merged options win over the layout's, and those over the route's; lists replace and undefined keeps", async () => {
    const topBar = { title: { text: 'Given' }, rightButtons: [{ id: 'old', text: 'Old' }] };
    await settle(() => layer.push('Home stack', screen('Other', { id: 'O', options: { topBar } })));
    // Home's header is still mounted beneath the pushed screen, so both titles are found.
    expect(barTitles()).toEqual(expect.arrayContaining(['Home title', 'Given']));

    await settle(() => layer.mergeOptions('O', { topBar: { title: { text: 'Merged' } } }));
    // The undefined text leaves "Merged" standing, while the new list of buttons takes the place
    // of the old one and isn't joined to it.
    await settle(() =>
      layer.mergeOptions('O', { topBar: { title: { text: undefined }, rightButtons: [{ id: 'new', text: 'New' }] } }),
    );
    expect(barTitles()).toContain('Merged');
    expectShown('New');
    expectGone('Old');
  });

  test('props arrive by reference and unfrozen, and updates are laid over them', async () => {
    const record = { picks: 0 };
    // `onPick` raises the number on the test's own object. A copy would leave `record.picks` at 0,
    // and a frozen object would refuse the change.
    const passProps = { record, onPick: () => record.picks++ };
    await settle(() => layer.push('Home stack', screen('Detail', { id: 'D', passProps })));
    // Only `label` is given, so the press below also shows that `onPick` has outlived the update.
    await settle(() => layer.updateProps('D', { label: 'updated' }));
    expectShown('Body Detail updated');
    await press('Pick');
    expect(record.picks).toBe(1);
  });

  test('the props of a component in a bar can be updated', async () => {
    // The component has an id of its own, "N", apart from the button's "note". Updates are aimed
    // at the component's.
    const component = { id: 'N', name: 'Note', passProps: { text: '1' } };
    await settle(() =>
      layer.push('Home stack', screen('Other', { options: { topBar: { rightButtons: [{ id: 'note', component }] } } })),
    );
    await settle(() => layer.updateProps('N', { text: '2' }));
    expectShown('Note 2');
  });
});
