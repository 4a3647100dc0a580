/*
 * Checks the section from the outside: the blocks are drawn with the app around them, pressed by
 * role and name, and judged by the calls that reach the two mocked openers. The last test covers a
 * block whose kind has no drawing of its own.
 */
import { screen, userEvent } from '@testing-library/react-native';
import { handleDeepLink } from '@/navigation/links/handleDeepLink';
import { openWithSystem } from '@/platform/urlOpener';
import { renderWithApp } from '@test/renderWithApp';
import type { ResolutionBlock } from './Block';
import { RecommendedResolutionSection } from './RecommendedResolutionSection';

// Jest lifts these calls above the imports, so the section already gets the mocks when it loads.
jest.mock('@/navigation/links/handleDeepLink', () => ({ handleDeepLink: jest.fn() }));
// Has to return a promise, because `Block` calls `.catch` on the result.
jest.mock('@/platform/urlOpener', () => ({ openWithSystem: jest.fn(() => Promise.resolve()) }));

const show = (messages: ResolutionBlock[], buttons: ResolutionBlock[], links: ResolutionBlock[]) =>
  renderWithApp(<RecommendedResolutionSection reason="how_to" blocks={{ messages, buttons, links }} />);

test('a button leads into the app, and a link out of it, but only to a page of the web', async () => {
  await show(
    [{ __typename: 'ResolutionMessageBlock', appearance: 'info', title: 'Turn it around', text: 'It is **easy**.' }],
    [
      { __typename: 'ResolutionButtonBlock', text: 'Accounts', linkTo: 'accounts' },
      { __typename: 'ResolutionButtonBlock', text: 'Nowhere', linkTo: '' },
    ],
    [
      { __typename: 'ResolutionLinkBlock', text: 'Read more', linkTo: 'https://help.example/a' },
      { __typename: 'ResolutionLinkBlock', text: 'Run this', linkTo: 'javascript:alert(1)' },
    ],
  );
  // Shown because there are links and also something above them.
  expect(screen.getByText('More resources')).toBeOnTheScreen();
  for (const name of ['Accounts', 'Nowhere']) await userEvent.press(screen.getByRole('button', { name }));
  for (const name of ['Read more', 'Run this']) await userEvent.press(screen.getByRole('link', { name }));
  expect(jest.mocked(handleDeepLink).mock.calls).toEqual([['accounts']]);
  // Four presses leave one call for each opener: the empty link ends early, and the `javascript:`
  // one is no web address.
  expect(jest.mocked(openWithSystem).mock.calls).toEqual([['https://help.example/a']]);
});

test('a block of a kind that is not known yet asks for an update', async () => {
  await show([{ __typename: 'ResolutionVideoBlock' } as never], [], []);
  expect(screen.getByRole('button', { name: 'Update app' })).toBeOnTheScreen();
});
