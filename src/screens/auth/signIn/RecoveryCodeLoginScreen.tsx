/*
 * Finishes a sign-in with a recovery code in place of one from the authenticator. TotpLoginScreen
 * leads here and hands over the account, which goes on to CodeLoginPage unchanged.
 */
import { linkingOpenUrl } from '@/lib/links/openURL';
import { SUPPORT_EMAIL_URL } from '@common/constants/urls';
import { CodeLoginPage } from './CodeLoginPage';
import type { Account } from './useLogIn';

/**
 * The field sets neither a length limit nor a number pad, so codes with letters can be entered.
 */
export function RecoveryCodeLoginScreen({ username, password }: Account) {
  return (
    <CodeLoginPage
      account={{ username, password }}
      title="Recovery code"
      subtitle="You can enter one of your recovery codes in case you lost access to your mobile device."
      field={{ name: 'recovery_code', label: 'Recovery Code', placeholder: 'Enter a code...', autoComplete: 'off' }}
      help={{
        text: 'If you no longer have access to your two-factor authentication device, and cannot locate your recovery codes, please contact Quorvan Support.',
        // The support form is for members: here nobody is known to be one.
        button: { displayText: 'Contact Quorvan Support', onPress: () => linkingOpenUrl(SUPPORT_EMAIL_URL) },
      }}
    />
  );
}
