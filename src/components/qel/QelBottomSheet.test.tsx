/*
 * Tests how the bottom sheet opens, closes and reports its dismissal. A helper renders a sheet
 * with a mock onDismiss and returns its controls; the tests present it, close it in some way, and
 * let passTime run between steps, since timers are fake. The main rule checked is that one closing
 * gives one onDismiss call, while leaving with the screen or stepping aside for another gives
 * none.
 */
import { passTime } from '@test/passTime';
import { act, fireEvent, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { renderWithApp } from '@test/renderWithApp';
import { emit } from '@/navigation/layer/events';
import { QelBottomSheet, type QelBottomSheetHandle } from './QelBottomSheet';
import { QelButton } from './QelButton';
import { QelText } from './QelText';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

const settle = () => passTime(1000);

async function renderSheet() {
  const ref = createRef<QelBottomSheetHandle>();
  const onDismiss = jest.fn();
  // The void keeps act from waiting for the sheet's own promise, so a test can go on while the
  // sheet is still on its way.
  const present = () => act(() => void ref.current?.present());
  const dismiss = () => act(() => void ref.current?.dismiss());
  const view = await renderWithApp(
    <QelBottomSheet ref={ref} title="Accounts" onDismiss={onDismiss}>
      <QelText>Checking</QelText>
    </QelBottomSheet>,
  );
  return { ref, onDismiss, present, dismiss, unmount: view.unmount };
}

type Sheet = Awaited<ReturnType<typeof renderSheet>>;
const tapBackdrop = () => fireEvent(screen.getByTestId('sheet-backdrop'), 'responderRelease');

// fireEvent climbs from the text to the nearest parent with a matching handler, so 'requestClose'
// and 'close' reach the sheet without naming its inner views.
test.each<[string, (sheet: Sheet) => Promise<unknown>]>([
  ['its handle', (sheet) => sheet.dismiss()],
  ['the backdrop', tapBackdrop],
  ["Android's back button", () => fireEvent(screen.getByText('Checking'), 'requestClose')],
  ['a swipe', () => fireEvent(screen.getByText('Checking'), 'close')],
  [
    'several of these at once',
    async (sheet) => {
      // There is no settling in between, so the later calls arrive before the first closing has
      // had its time.
      await sheet.dismiss();
      await tapBackdrop();
      await sheet.dismiss();
    },
  ],
])('closed by %s, it is dismissed exactly once', async (_way, close) => {
  const sheet = await renderSheet();
  await sheet.present();
  await settle();

  await close(sheet);
  await settle();
  // One more dismiss after it is gone must not raise the count.
  await sheet.dismiss();
  await settle();

  expect(screen.queryByText('Checking')).toBeNull();
  expect(sheet.onDismiss).toHaveBeenCalledTimes(1);
});

test('dismissing a sheet that is not shown completes and tells nobody', async () => {
  const { ref, onDismiss } = await renderSheet();
  await ref.current?.dismiss();
  await settle();
  expect(onDismiss).not.toHaveBeenCalled();
});

test('presented while it is leaving, it comes back', async () => {
  const sheet = await renderSheet();
  await sheet.present();
  await sheet.dismiss();
  await sheet.present();
  await settle();

  // The one call belongs to the dismissal that was cut short.
  expect(sheet.onDismiss).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Checking')).toBeOnTheScreen();
});

test('a sheet that goes with its screen ends its waits without calling onDismiss, which would go back again', async () => {
  const sheet = await renderSheet();
  let presented: Promise<void> | undefined;
  await act(() => void (presented = sheet.ref.current?.present()));
  await sheet.unmount();

  // If unmounting left the promise open, this line would hang until the test timed out.
  await presented;
  expect(sheet.onDismiss).not.toHaveBeenCalled();
});

test('it steps aside, undismissed, while another screen is in front', async () => {
  const sheet = await renderSheet();
  const ownScreen = { componentId: 'screen', componentName: 'Screen', passProps: {} };
  await sheet.present();

  await act(() => emit('didDisappear', ownScreen));
  await settle();
  expect(screen.queryByText('Checking')).toBeNull();

  await act(() => emit('didAppear', ownScreen));
  await settle();
  expect(screen.getByText('Checking')).toBeOnTheScreen();
  expect(sheet.onDismiss).not.toHaveBeenCalled();
});

test('a trigger opens the content beside it', async () => {
  const onPress = jest.fn();
  await renderWithApp(
    <QelBottomSheet.Root>
      <QelBottomSheet.Trigger render={<QelButton />} onPress={onPress}>
        Open
      </QelBottomSheet.Trigger>
      <QelBottomSheet.Content>
        <QelText>Checking</QelText>
      </QelBottomSheet.Content>
    </QelBottomSheet.Root>,
  );

  // The trigger's own onPress must still run besides opening the sheet.
  await fireEvent.press(screen.getByRole('button', { name: 'Open' }));
  expect(onPress).toHaveBeenCalledTimes(1);
  expect(screen.getByText('Checking')).toBeOnTheScreen();
});
