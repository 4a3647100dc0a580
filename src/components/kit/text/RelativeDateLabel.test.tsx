/*
 * Checks the wording for dates on both sides of now, and that mounted labels keep up with the
 * time.
 */
import { act, screen } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { renderWithApp } from '@test/renderWithApp';
import { RelativeDateLabel } from './RelativeDateLabel';

// A date half a minute ahead reads like one just past. The 100 seconds beyond two hours leave room
// for a slow run.
test.each([
  [30, 'Updated Just now'],
  [-30, 'Updated Just now'],
  [-7300, 'Updated 2 hours ago'],
])('%d seconds from now reads %j', async (seconds, text) => {
  await renderWithApp(<RelativeDateLabel prefix="Updated" date={DateTime.now().plus({ seconds }).toISO()} />);
  expect(screen.getByText(text)).toBeOnTheScreen();
});

test('the phrase follows the time, by a clock that ends with the last label', async () => {
  jest.useFakeTimers();
  const date = DateTime.now().minus({ seconds: 90 }).toISO();
  const { unmount } = await renderWithApp(
    <>
      <RelativeDateLabel date={date} />
      <RelativeDateLabel prefix="Synced" date={date} />
    </>,
  );
  expect(screen.getByText('1 minute ago')).toBeOnTheScreen();
  const timers = jest.getTimerCount();

  // 90 + 120 = 210 seconds, which is three and a half minutes and reads as 3.
  await act(() => jest.advanceTimersByTimeAsync(120_000));
  expect(screen.getByText('3 minutes ago')).toBeOnTheScreen();
  expect(screen.getByText('Synced 3 minutes ago')).toBeOnTheScreen();
  await unmount();
  // Compared with the earlier count and not with 0, as other parts of the app may have timers of
  // their own.
  expect(jest.getTimerCount()).toBeLessThan(timers);
});
