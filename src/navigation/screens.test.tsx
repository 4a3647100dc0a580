/*
 * Drives the navigation layer through rendered screens and checks what the person would see.
 * `start` puts one `Probe` named "first" at the root; each test then opens, closes or changes
 * screens through the `Navigation` object that a `Probe` left in `navigations`, or through `layer`
 * directly. Results are read from the rendered output, from `visits`, which logs focus and blur in
 * order, or from `draws`. These three are shared by the whole module, and `start` empties only
 * `visits`, so a test that counts draws has to reset the counter itself.
 */
import { fireEvent, screen } from '@testing-library/react-native';
import { useState, type ComponentType } from 'react';
import { Text } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { errorReports } from '@/lib/errors/errorService';
import { showAlert } from '@/platform/alert';
import { lightTheme } from '@/theme/Theme';
import { renderNavigation, settle } from '@test/renderNavigation';
import type { AppOptions } from '@test/renderWithApp';
import { NavBar, type NavBarProps } from './bars/NavBar';
import { NavButtonComponent } from './bars/NavButton';
import { createNavigationRoute, registerRoute } from './createNavigationRoute';
import { layer } from './layer/commands';
import { addLayoutProcessors } from './layoutProcessors';
import { getRouteDefaultOptions, makeLayoutComponent } from './layouts';
import { lazyScreen } from './lazyScreen';
import { useNavigation, type Navigation } from './useNavigation';
import { useOnRouteBlur, useOnRouteFocus } from './useOnRouteFocus';

jest.mock('@/platform/alert');

const navigations: Record<string, Navigation> = {};
const visits: string[] = [];
let draws = 0;

/**
 * A screen that reports on itself. It stores its navigation under its `name` while rendering, so a
 * test can act as that screen once it has been drawn, and two screens open together need different
 * names. The text lists the props received besides `name`.
 */
function Probe({ name, ...rest }: { name: string }) {
  navigations[name] = useNavigation();
  useOnRouteFocus(() => visits.push(`focus ${name}`));
  useOnRouteBlur(() => visits.push(`blur ${name}`));
  draws++;
  return <Text>{`${name} with ${Object.keys(rest).join()}`}</Text>;
}
/**
 * Registered under the name that `start` and the by-name calls use, so both the route object and
 * the string "Probe" lead to this component.
 */
const ProbeRoute = registerRoute(createNavigationRoute(Probe, { routeName: 'Probe' }));
addLayoutProcessors();

const from = (name: string) => navigations[name]!;
const press = (name: string) => settle(() => fireEvent.press(screen.getByRole('button', { name })));

async function start(options?: AppOptions) {
  // The fake clock has to be in place before anything renders, or timers set while rendering would
  // run on real time.
  jest.useFakeTimers();
  await renderNavigation(options);
  const first = { component: { name: 'Probe', passProps: { name: 'first' } } };
  await settle(() => layer.setRoot({ stack: { children: [first] } }));
  // Emptied in place because the probes' callbacks hold this same array. It drops what the first
  // screen logged on appearing, so tests see only what they cause.
  visits.length = 0;
}

describe('useNavigation', () => {
  test('goBack pops within a modal, and dismisses it from its first screen', async () => {
    await start();
    await settle(() => from('first').showModal(ProbeRoute, { name: 'modal' }));
    expect(screen.getByText('modal with componentId')).toBeOnTheScreen();
    // @ts-expect-error: only the app's own names are allowed.
    await settle(() => from('modal').navigateToRouteName('Probe', { name: 'pushed' }));
    // The modal's first screen was shown by `showModal`, the second was pushed onto the stack
    // inside it; only the former may close the modal.
    expect([from('modal').canCloseModal(), from('pushed').canCloseModal()]).toEqual([true, false]);
    // `splice(0)` returns the log and clears it, so the expectation after the two closings covers
    // those alone.
    expect(visits.splice(0)).toEqual(['blur first', 'focus modal', 'blur modal', 'focus pushed']);

    // Here `goBack` is a pop and on the next line a dismissal. Each time only the screen that
    // returns to the front is logged, without a blur for the one that closed.
    await settle(from('pushed').goBack);
    await settle(from('modal').goBack);
    expect(visits).toEqual(['focus modal', 'focus first']);
  });

  test('privacy mode keeps a route closed, and says so', async () => {
    await start({ state: { persistentUi: { isPrivacyMode: true } } });
    // Both ways of opening, by route and by name, pass the same gate. Each attempt raises its own
    // alert, hence two titles, and "first" never loses the focus.
    await settle(() => {
      from('first').push(ProbeRoute, { name: 'pushed' });
      // @ts-expect-error: only the app's own names are allowed.
      from('first').showModalByName('Probe', { name: 'modal' });
    });
    expect(visits).toEqual([]);
    expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual([
      'Action Unavailable',
      'Action Unavailable',
    ]);
  });

  test('an unknown name is reported and opens nothing', async () => {
    await start();
    // @ts-expect-error: only the app's own names are allowed.
    await settle(() => from('first').navigateToRouteName('Nowhere'));
    expect(visits).toEqual([]);
    expect(errorReports.getRecent().at(-1)).toMatchObject({ message: 'Route with name Nowhere not found.' });
  });

  test('a change of options or a screen pushed above does not redraw a screen', async () => {
    await start();
    const { componentId } = from('first');
    // Discards the draws of the start, so that any later one counts as a failure.
    draws = 0;
    await settle(() => layer.mergeOptions(componentId, { topBar: { title: { text: 'Renamed' } } }));
    // The pushed screen is deliberately not a `Probe`, whose own first draw would raise the
    // counter.
    await settle(() => layer.push(componentId, { component: { name: 'Unregistered' } }));
    expect(draws).toBe(0);
  });
});

test.each([
  [undefined, 'page'],
  ['background.primary', 'primary'],
] as const)('a pushed screen whose route names the colour %s has that of background.%s', async (named, role) => {
  // Spreading `undefined` adds nothing, so in the first case the route has no `backgroundColor`
  // key at all and the default applies. The role in the name keeps the two registrations apart.
  const fields = { routeName: `Colored ${role}`, ...(named && { backgroundColor: named }) };
  const route = registerRoute(createNavigationRoute(() => <Screen testID="colored" />, fields));
  await start();
  await settle(() => from('first').push(route));
  expect(screen.getByTestId('colored')).toHaveStyle({
    backgroundColor: lightTheme.variables.color.background[role],
  });
});

test("a route's own options win over what its fields give", () => {
  const options = { topBar: { title: { text: 'Own' } } };
  // The merge goes deep: "Own" replaces "Field", while the white title colour that comes from
  // `navBarStyle` survives beside it, although `options` has a `topBar.title` too.
  const route = { routeName: 'A', title: 'Field', navBarStyle: 'trueBlack', ipadModalSize: 'large', options } as const;
  expect(getRouteDefaultOptions(route, lightTheme)).toMatchObject({
    topBar: { title: { text: 'Own', color: { light: lightTheme.variables.color.content.white } } },
    statusBar: { style: 'light' },
    modalPresentationStyle: 'pageSheet',
  });
});

describe('lazyScreen', () => {
  test('a failed load has words and a retry, and the late body still hears that it is in view', async () => {
    // The first call rejects and later ones resolve, so only a retry that really calls `load`
    // again can bring up the body.
    const load = jest
      .fn<Promise<typeof Probe>, []>()
      .mockRejectedValueOnce(new Error('Offline'))
      .mockResolvedValue(Probe);
    const route = registerRoute(createNavigationRoute(lazyScreen(load), { routeName: 'Late' }));
    await start();
    // Registering the route must not start the load; opening the screen does.
    expect(load).not.toHaveBeenCalled();

    await settle(() => from('first').push(route, { name: 'late' }));
    expect(screen.getByText("This screen couldn't be loaded")).toBeOnTheScreen();
    await press('Try again');
    // The screen had appeared before its body existed, so "focus late" can't come from the body
    // hearing that appearance. `useOnRouteFocus` also listens to `didLoadInView` for this case.
    expect(visits).toEqual(['blur first', 'focus late']);
  });

  test('a body that arrives during the transition hears of it once', async () => {
    // The promise is already resolved, so the body mounts while the screen is still moving in.
    // Since `useOnRouteFocus` listens to two events, a second "focus quick" would show that both
    // had fired.
    const route = registerRoute(
      createNavigationRoute(
        lazyScreen(() => Promise.resolve(Probe)),
        { routeName: 'Quick' },
      ),
    );
    await start();
    await settle(() => from('first').push(route, { name: 'quick' }));
    expect(visits).toEqual(['blur first', 'focus quick']);
  });

  test('a load that never ends is given up', async () => {
    const route = registerRoute(
      createNavigationRoute(
        lazyScreen(() => new Promise<ComponentType>(() => {})),
        { routeName: 'Never' },
      ),
    );
    await start();
    await settle(() => from('first').push(route));
    // Moves the fake clock on by 30 seconds, by which time the wait must have ended in the retry
    // button. The async variant also lets promise callbacks run between timers.
    await settle(() => jest.advanceTimersByTimeAsync(30_000));
    expect(screen.getByRole('button', { name: 'Try again' })).toBeOnTheScreen();
  });
});

describe('NavBar', () => {
  let setBar: (props: NavBarProps) => void;
  function BarScreen() {
    const [props, setProps] = useState<NavBarProps>({});
    // Hands the state setter to the tests, which can then change the bar's props without mounting
    // the screen anew.
    setBar = setProps;
    return <NavBar {...props} />;
  }
  const BarRoute = registerRoute(createNavigationRoute(BarScreen, { routeName: 'Bar' }));
  // The `queryAll` form gives an empty list where `getAll` would throw, so zero can be asserted.
  const buttonCount = () => screen.queryAllByRole('button').length;

  beforeEach(async () => {
    await start();
    await settle(() => from('first').showModal(BarRoute));
  });

  test('its right buttons replace those of the route, and three is the most', async () => {
    expect(buttonCount()).toBe(0);
    // The first three entries count, and the empty one takes a place without drawing anything: of
    // four entries, "Add" and "Edit" remain, and "Fourth" is cut off.
    await settle(() => setBar({ right: [undefined, { icon: 'plus' }, { text: 'Edit' }, { text: 'Fourth' }] }));
    expect(screen.getByRole('button', { name: 'Add' })).toBeOnTheScreen();
    expect(buttonCount()).toBe(2);
  });

  test('a press calls the latest handler; a pending or disabled button takes none', async () => {
    const [earlier, latest] = [jest.fn(), jest.fn()];
    await settle(() => setBar({ right: { text: 'Save', onPress: earlier } }));
    await settle(() => setBar({ right: { text: 'Save', onPress: latest } }));
    await press('Save');
    await settle(() => setBar({ right: { text: 'Save', onPress: latest, enabled: false } }));
    await press('Save');
    // Of the two presses, the first reaches `latest` and the second meets a disabled button, which
    // gives 0 and 1.
    expect([earlier.mock.calls.length, latest.mock.calls.length]).toEqual([0, 1]);

    await settle(() => setBar({ right: { text: 'Save', pending: true } }));
    expect(buttonCount()).toBe(0);
  });

  test('a component in the bar follows its props', async () => {
    // Both rounds use the same mounted bar, so the second also proves that a count of 0 removes
    // the 3 from the button's name.
    for (const [badgeCount, name] of [
      [3, 'Filters, 3'],
      [0, 'Filters'],
    ] as const) {
      const component = makeLayoutComponent(NavButtonComponent, { icon: 'filter', badgeCount, onPress: jest.fn() });
      await settle(() => setBar({ right: { component } }));
      expect(screen.getByRole('button', { name })).toBeOnTheScreen();
    }
  });
});
