/*
 * Checks that pressing the banner reports the right analytics event.
 */
import { screen, userEvent } from '@testing-library/react-native';
import * as analytics from '@/lib/analytics/analytics';
import { renderWithApp } from '@test/renderWithApp';
import { GoalsAnnouncementBanner } from './GoalsAnnouncementBanner';

test('tells analytics that the update was opened, and from where', async () => {
  const track = jest.spyOn(analytics, 'track');
  await renderWithApp(<GoalsAnnouncementBanner />);
  await userEvent.press(screen.getByRole('button'));
  // The texts are written out instead of taken from the constants, so a changed constant makes
  // this fail.
  expect(track).toHaveBeenCalledWith('Walkthrough Opened', { identifier: 'Goals Update', source: 'banner' });
});
