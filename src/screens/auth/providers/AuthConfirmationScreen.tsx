/*
 * Asks whether to create an account when a provider's email address has none yet. The sign-up
 * itself isn't done here: useAuthProvider opens this screen with an onConfirm that sends the same
 * identity token again, this time with skipConfirmation set. The button is disabled while that
 * promise is pending.
 */
import { StepPage } from '@/components/pages/StepPage';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { AUTH_PROVIDER_TO_LABEL } from '@/lib/auth/providers';
import { useLoading } from '@/lib/hooks/useLoading';
import type { AuthProvider } from '@/lib/rest/userApi';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { SignupButton } from '../components/SignupButton';

type Props = { provider: AuthProvider; email: string; onConfirm: () => Promise<void> };

export function AuthConfirmationScreen({ provider, email, onConfirm }: Props) {
  const [isLoading, confirm] = useLoading(() => {
    // Tracked at the press and before the request, so an attempt that fails counts as started too.
    track(AnalyticsEventNames.SignupStarted, { login_provider: provider });
    return onConfirm();
  });

  return (
    <StepPage
      title="Create an account"
      subtitle={`There's no existing Quorvan account for the ${AUTH_PROVIDER_TO_LABEL[provider]} email address:`}
    >
      <QelText weight="medium" className="rounded-lg bg-background-secondary p-default text-center">
        {email}
      </QelText>
      <QelText className="text-center">Would you like to sign up?</QelText>
      <SignupButton isLoading={isLoading} disabled={isLoading} onPress={() => void confirm()}>
        Sign up now
      </SignupButton>
    </StepPage>
  );
}
