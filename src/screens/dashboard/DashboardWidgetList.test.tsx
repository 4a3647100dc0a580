/*
 * Tests when the cards of the list load, and which of them count as in view for a given window.
 * standIn swaps the loader and height of a real widget, so a test decides when that card's code
 * arrives. The first test draws the list inside the scroll and reveal providers and goes through
 * its three stages; the table calls getCardsInView directly.
 */
import { act, screen } from '@testing-library/react-native';
import { Dimensions, Text } from 'react-native';
import { createLoader } from '@/lib/loader';
import { passTime } from '@test/passTime';
import { renderWithApp } from '@test/renderWithApp';
import { useDashboardWidgetLifecycle } from './card/useDashboardWidgetLifecycle';
import { DashboardScrollProvider, useDashboardScrollContext } from './DashboardScrollContext';
import { DashboardWidgetList } from './DashboardWidgetList';
import { RevealWhenReady } from './RevealWhenReady';
import { DASHBOARD_WIDGETS, getCardsInView, type CardName } from './widgets';

const ENABLED = Object.fromEntries(
  ['net_worth', 'transactions', 'investments', 'recurring'].map((name) => [name, { enabled: true }]),
);

/** Puts a card into a widget's place, whose code arrives when the result is called. */
function standIn(name: CardName, height: number) {
  // Reports from its first draw that it isn't loading, so the arrival of its code is all that the
  // reveal has to wait for.
  function Card() {
    useDashboardWidgetLifecycle(name, false);
    return <Text>{name}</Text>;
  }
  const code = Promise.withResolvers<typeof Card>();
  const load = jest.fn(() => code.promise);
  // This changes the shared table itself, and the change outlasts the test, so each test puts in
  // the cards it relies on.
  Object.assign(DASHBOARD_WIDGETS[name], { card: createLoader(load), height });
  return { load, arrive: () => act(() => code.resolve(Card)) };
}

test('the cards that are whole in view come first, then the next one, and with the first scroll all others', async () => {
  jest.useFakeTimers();
  Dimensions.set({ window: { width: 390, height: 844, scale: 2, fontScale: 1 } });
  const first = standIn('net_worth', 300);
  const second = standIn('transactions', 300);
  // Begins after 600 of cards, within the window's 844, but at 5000 high can't be whole in view.
  // The card after it starts beyond 5600, far past the extra 300 that the list looks ahead.
  const near = standIn('investments', 5000);
  const far = standIn('recurring', 300);
  let scrollTo: (scrollY: number) => Promise<void>;
  function Scroll() {
    const { setScrollInfo } = useDashboardScrollContext();
    scrollTo = (scrollY) => act(() => setScrollInfo({ scrollY, viewportHeight: 844, contentHeight: 6300 }));
    return null;
  }
  await renderWithApp(
    <DashboardScrollProvider>
      <Scroll />
      <RevealWhenReady>
        <DashboardWidgetList layout={Object.keys(ENABLED)} widgets={ENABLED} showEmptyState={false} />
      </RevealWhenReady>
    </DashboardScrollProvider>,
  );
  await first.arrive();
  await passTime(100);
  expect(screen.getByText('net_worth')).toBeVisible();
  // The second card is whole in view too and its code is still out, so nothing is revealed yet.
  // The 100 ms that passed are well short of the 800 ms after which the reveal comes anyway.
  expect(near.load).not.toHaveBeenCalled();

  await second.arrive();
  await passTime(100);
  expect(near.load).toHaveBeenCalledTimes(1);
  await near.arrive();
  // Far longer than that limit, which shows that the last card waits for a scroll and not for
  // time.
  await passTime(2000);
  expect(far.load).not.toHaveBeenCalled();

  await scrollTo!(10);
  await passTime(100);
  expect(far.load).toHaveBeenCalledTimes(1);
});

// Each row gives width, height, the cards that begin in view and those that are whole. All are 300
// high, yet at a height of 450 the second isn't in view; at 550 it is, but not whole.
test.each<[number, number, CardName[], CardName[]]>([
  [390, 450, ['net_worth'], ['net_worth']],
  [390, 550, ['net_worth', 'transactions'], ['net_worth']],
  [390, 850, ['net_worth', 'transactions', 'investments'], ['net_worth', 'transactions']],
  // Two narrow cards share a row.
  [1024, 550, ['net_worth', 'transactions', 'investments'], ['net_worth']],
])('in a window of %d by %d, %j begin in view, and %j are whole', (width, height, names, wholeNames) => {
  const all = ['net_worth', 'transactions', 'investments'] as const;
  all.forEach((name) => standIn(name, 300));
  expect(getCardsInView(all, { width, height })).toEqual(names);
  expect(getCardsInView(all, { width, height, areWhole: true })).toEqual(wholeNames);
});
