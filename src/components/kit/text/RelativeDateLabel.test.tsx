import { screen } from '@testing-library/react-native';
import { DateTime } from 'luxon';
import { renderWithApp } from '@test/renderWithApp';
import { RelativeDateLabel } from './RelativeDateLabel';

test.each([
  [30, 'Updated Just now'],
  [-30, 'Updated Just now'],
  [-7300, 'Updated 2 hours ago'],
])('%d seconds from now reads %j', async (seconds, text) => {
  await renderWithApp(<RelativeDateLabel prefix="Updated" date={DateTime.now().plus({ seconds }).toISO()} />);
  expect(screen.getByText(text)).toBeOnTheScreen();
});
