/*
 * Checks that privacy mode swaps a currency amount for its mask.
 */
import { render, screen } from '@testing-library/react-native';
import { createTestStore } from '@test/createTestStore';
import { QelFormatNumber } from './QelFormatNumber';

test.each([
  [false, '$935.40'],
  [true, '$****'],
])('with privacy mode %s an amount reads %s', async (isPrivacyMode, text) => {
  // The store must hold the setting before the render, where the component decides whether to
  // mask.
  createTestStore({ persistentUi: { isPrivacyMode } });
  await render(<QelFormatNumber value={935.4} style="currency" />);
  expect(screen.getByText(text)).toBeOnTheScreen();
});
