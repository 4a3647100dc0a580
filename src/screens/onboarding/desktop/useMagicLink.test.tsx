/*
 * Checks the link that `useMagicLink` builds and what it gives after a failed request, with the
 * token call mocked and the theme set in the test's store.
 */
import { renderHook } from '@testing-library/react-native';
import { apiGroups } from '@/lib/rest/apiGroups';
import { settings } from '@/lib/settings';
import { createTestApp } from '@test/renderWithApp';
import { useMagicLink } from './useMagicLink';

test('the link carries the token, the route and the theme; a failure gives none', async () => {
  const generate = jest.spyOn(apiGroups.user, 'generateMagicLinkToken').mockResolvedValueOnce({ token: 'abc' });
  const { wrapper } = await createTestApp({ state: { persistentUi: { uiThemePreference: 'dark' } } });
  const { result } = await renderHook(useMagicLink, { wrapper });
  // This route has a slash, a question mark and an equals sign, to prove that they are escaped and
  // don't split the link's own query.
  const options = { sendEmail: false, openPageOnWeb: false, route: '/reports?tab=1', onError: jest.fn() };

  expect(await result.current(options)).toBe(
    `${settings.webAppUrl}/magic-link-login?token=abc&route=%2Freports%3Ftab%3D1&uiThemePreference=dark`,
  );

  generate.mockRejectedValueOnce(new Error('Offline'));
  expect(await result.current(options)).toBeUndefined();
  expect(options.onError).toHaveBeenCalledTimes(1);
});
