/*
 * Checks which picture an account gets and what address it resolves to, in order of preference:
 * uploaded logo, the institution's, the Apple Card's, none.
 */
import { APPLE_CARD_LOGO_URL } from '@common/constants/urls';
import { getLogoUri } from '@/screens/institutions/InstitutionLogo';
import { getAccountPicture } from './AccountLogo';

test.each([
  [{ logoUrl: 'https://example.com/own.png', institution: { logo: 'QUJD' } }, 'https://example.com/own.png'],
  [{ dataProvider: 'apple_card', institution: { logo: 'QUJD' } }, 'data:image/png;base64,QUJD'],
  [{ institution: { logo: 'data:image/jpeg;base64,QUJD' } }, 'data:image/jpeg;base64,QUJD'],
  [{ dataProvider: 'apple_card' }, APPLE_CARD_LOGO_URL],
  [{ institution: { logo: null } }, undefined],
])('%j is pictured by %s', (account, uri) => {
  const picture = getAccountPicture(account);
  // Without a picture `getLogoUri` is not called, and undefined itself is compared.
  expect(picture && getLogoUri(picture)).toBe(uri);
});
