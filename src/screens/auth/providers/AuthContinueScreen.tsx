/*
 * Offers sign-in buttons for the providers that the answer to a reset request named. They arrive
 * as plain strings, so they are checked first, and a single unknown name sends the person back
 * with an alert. The valid ones are then narrowed to those available on this device.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { StepPage } from '@/components/pages/StepPage';
import { QelText } from '@/components/qel/QelText';
import { getProviderLabels, isSupportedAuthProvider } from '@/lib/auth/providers';
import { errorAlert } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { pluralizeArray } from '@common/lib/strings';
import { ProviderSignInButton } from './ProviderSignInButton';
import { useAvailableProviders } from './useAvailableProviders';

/** For an account that has no password to reset, because it signs in with these providers. */
export function AuthContinueScreen({ providers }: { providers: readonly string[] }) {
  const { goBack } = useNavigation();
  // Undefined until availability is known, so the warning below tests for a length of 0 and
  // doesn't flash up early. With ['apple', 'google'] and only Google available, one button appears
  // while the title still names both.
  const usable = useAvailableProviders()?.filter((provider) => providers.includes(provider));
  const isValid = providers.every(isSupportedAuthProvider);

  // Going back is a side effect and can't happen during render, so the component draws nothing
  // until the effect has run.
  useEffect(() => {
    if (isValid) return;
    goBack();
    errorAlert("Some of the providers aren't valid. Please try again or report the issue.");
  }, [isValid, goBack]);

  if (!isValid) return null;
  const labels = pluralizeArray(getProviderLabels(providers));
  const accountsAre = providers.length === 1 ? 'account is' : 'accounts are';

  return (
    <StepPage
      title={`Continue with ${labels}`}
      subtitle={`Your ${labels} ${accountsAre} used to log in to Quorvan, click the button below.`}
    >
      <View className="gap-sm">
        {usable?.map((provider) => (
          <ProviderSignInButton key={provider} provider={provider} skipConfirmation />
        ))}
        {usable?.length === 0 && (
          <QelText color="warning" className="rounded-lg bg-background-warning p-default text-center">
            This way of signing in isn’t available here. Please use the app on your phone.
          </QelText>
        )}
      </View>
    </StepPage>
  );
}
