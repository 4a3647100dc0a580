/*
 * Covers the opening of outside addresses and the translation of the app's own links into route
 * paths. Both openers are mocks, so a test sees which one got an address, and in what form,
 * without leaving the process. The cases count on `isIOS` being true, since elsewhere `openURL`
 * doesn't try the in-app browser.
 */
import { Alert } from 'react-native';

import { errorReports } from '@/lib/errors/errorService';
import { settings } from '@/lib/settings';
import { openInAppBrowser, openWithSystem } from '@/platform/urlOpener';

import { appRequests } from './appRequests';
import { externalUrls, getUserFacingUrl, MARKETING_WEBSITE_URL } from './externalUrls';
import { getTransformedLink } from './getTransformedLink';
import { linkingOpenUrlInSafari, openURL } from './openURL';

jest.mock('@/platform/urlOpener', () => ({ openInAppBrowser: jest.fn(), openWithSystem: jest.fn() }));

const [inApp, system] = [jest.mocked(openInAppBrowser), jest.mocked(openWithSystem)];
const alert = jest.spyOn(Alert, 'alert').mockImplementation();

// Clearing the mocks drops their recorded calls but not their behaviour, so success is set again
// here after a test that made both openers reject. They must return promises, because `openURL`
// calls `catch` on the result.
beforeEach(() => {
  jest.clearAllMocks();
  inApp.mockResolvedValue();
  system.mockResolvedValue();
});

describe('openURL', () => {
  test('opens the marketing site in the system browser and other pages over the app', async () => {
    await openURL(MARKETING_WEBSITE_URL);
    await openURL('https://a.test/page');

    expect(system.mock.calls).toEqual([[MARKETING_WEBSITE_URL]]);
    expect(inApp.mock.calls).toEqual([['https://a.test/page']]);
  });

  test('leads to a page of the server while no site is set', async () => {
    await openURL(externalUrls.termsOfUse);
    expect(inApp.mock.calls).toEqual([[`${settings.apiUrl}/about/terms`]]);
  });

  // Blanks, line breaks and control characters are dropped before the scheme is matched, without
  // regard to case. The second address is thus read as "JaVaScRiPt:alert(1)" and refused.
  test.each([
    'javascript:alert(1)',
    ' JaVa\nScRiPt:alert(1)',
    '\u0001javascript:x',
    'data:text/html,x',
    'vbscript:x',
    'blob:https://a.test/1',
  ])('refuses %j', async (url) => {
    await openURL(url);
    await linkingOpenUrlInSafari(url);

    expect([...inApp.mock.calls, ...system.mock.calls]).toEqual([]);
    // One alert comes from each of the two functions.
    expect(alert).toHaveBeenCalledTimes(2);
  });

  test('offers support when nothing opens the address, and reports it without its query', async () => {
    const openLink = jest.fn();
    appRequests.connect({ openLink, openLogin: jest.fn() });
    // Both have to fail: when the in-app browser rejects, the system gets the address next, and
    // the failure is reported only if that rejects too.
    inApp.mockRejectedValue(new Error());
    system.mockRejectedValue(new Error());

    await openURL('https://a.test/page?token=secret');
    // The alert's third argument is its list of buttons. Pressing this one goes through
    // `appRequests` to the `openLink` connected above.
    alert.mock.calls[0]?.[2]?.find(({ text }) => text === 'Contact support')?.onPress?.();

    expect(openLink).toHaveBeenCalledWith(externalUrls.contactSupport);
    expect(errorReports.getRecent().at(-1)?.message).toBe('Error opening URL: https://a.test/page');
  });
});

// Swiping to review needs the exact path "transactions", so "transactions/1" stays. In the last
// row one slash is stripped, and "links/" doesn't follow directly, so the rest is kept.
test.each([
  ['/links/spending/2024', {}, 'cash-flow/2024'],
  ['budget-exceeded/1', { type: 'group' }, 'category-groups/1'],
  ['/budget-exceeded/1', {}, 'categories/1'],
  ['budget-exceeded/1', { month: '2026-11-01' }, 'categories/1/2026-11-01'],
  ['transactions', { swipeToReview: 'true' }, 'rapid-transaction-review'],
  ['transactions/1', { swipeToReview: 'true' }, 'transactions/1'],
  ['/settings/contact-support', {}, 'dashboard/contact-support'],
  ['//links/a', {}, '/links/a'],
])('the link %s with %j leads to %s', (path, query, routePath) => {
  expect(getTransformedLink(path, query)).toBe(routePath);
});

test('a user-facing address has one slash before its path', () => {
  expect(getUserFacingUrl('app', 'a/b')).toBe(`${getUserFacingUrl('app')}/a/b`);
  expect(getUserFacingUrl('app', '/a/b')).toBe(`${getUserFacingUrl('app')}/a/b`);
});
