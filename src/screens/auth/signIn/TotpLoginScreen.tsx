/*
 * Finishes a sign-in with the six digits from an authenticator app. Its help offers the recovery
 * code screen as the way out for someone without their device.
 */
import { useNavigation } from '@/navigation/useNavigation';
import { RecoveryCodeLoginScreenRoute } from '../routes';
import { CodeLoginPage, SIX_DIGIT_FIELD } from './CodeLoginPage';
import type { Account } from './useLogIn';

export function TotpLoginScreen({ username, password }: Account) {
  const { push } = useNavigation();
  const account = { username, password };

  return (
    <CodeLoginPage
      account={account}
      title="Authentication code"
      subtitle="Open the two-factor authentication app on your device to view your code."
      field={{ name: 'totp', label: 'Authentication Code', ...SIX_DIGIT_FIELD }}
      help={{
        text: 'If you no longer have access to your two-factor authentication device, you can enter a recovery code instead.',
        button: {
          displayText: 'Enter a recovery code instead',
          dismissAfterPress: true,
          // Hands over the same address and password, so the recovery screen can send them with
          // its code and nobody has to type them again.
          onPress: () => push(RecoveryCodeLoginScreenRoute, account),
        },
      }}
    />
  );
}
