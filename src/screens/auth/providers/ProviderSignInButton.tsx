import { track } from '@/lib/analytics/analytics';
import { getAuthenticationDetailsFromPlatform } from '@/lib/auth/apple';
import { getGoogleIdentityToken } from '@/lib/auth/google';
import { AUTH_PROVIDER_TO_LABEL } from '@/lib/auth/providers';
import { areStandInsOn, makeStandInToken } from '@/lib/auth/standIns';
import { describeFailure, errorAlert } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import type { AuthProvider, ProviderPayload } from '@/lib/rest/userApi';
import { useNavigation } from '@/navigation/useNavigation';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { ProviderStandInScreenRoute } from '../routes';
import { AuthButton } from '../components/AuthButton';
import { useAuthProvider } from './useAuthProvider';

type Identity = Partial<Pick<ProviderPayload, 'idToken' | 'user'>>;

/** Each provider's own prompt. It gives no token when the person cancels. */
const PROMPTS: Record<AuthProvider, () => Promise<Identity>> = {
  // A rejection becomes an empty identity here, so it ends quietly in send like a cancelled
  // prompt. One from the Google prompt reaches the catch in askProvider instead.
  apple: () =>
    getAuthenticationDetailsFromPlatform().then(
      ({ identityToken, user }) => ({ idToken: identityToken, user }),
      () => ({}),
    ),
  google: async () => ({ idToken: await getGoogleIdentityToken() }),
};

export interface ProviderSignInButtonProps {
  provider: AuthProvider;
  /** An address without an account gets one at once. */
  skipConfirmation?: boolean;
  /**
   * Only adds the analytics event at the press. It isn't sent to the server and doesn't decide
   * whether an account is created.
   */
  isSignup?: boolean;
  /** Who is to sign in again, where no screen can open and no alert be seen. */
  member?: { email: string; onProblem: (problem: string) => void };
}

export function ProviderSignInButton({ provider, skipConfirmation, isSignup, member }: ProviderSignInButtonProps) {
  const { showModal } = useNavigation();
  const { isLoading, authenticate } = useAuthProvider({ provider, onProblem: member?.onProblem });

  function send({ idToken, user }: Identity) {
    // Without a token nothing is sent or reported. The call isn't awaited, because authenticate
    // handles its own failures and isLoading shows its progress.
    if (idToken) void authenticate({ idToken, user, skipConfirmation });
  }

  async function askProvider() {
    try {
      send(await PROMPTS[provider]());
    } catch (cause) {
      if (member) member.onProblem(describeFailure(cause));
      else errorAlert(cause);
      // The wrapper names the provider for the report, and cause keeps the original error.
      captureException(new Error(`Failed to sign in with ${AUTH_PROVIDER_TO_LABEL[provider]}`, { cause }));
    }
  }

  async function prompt() {
    // Comes before the prompt, so sign-ups that are cancelled there are counted as well.
    if (isSignup) track(AnalyticsEventNames.SignupStarted, { login_provider: provider });
    if (!(await areStandInsOn())) await askProvider();
    else if (member) send({ idToken: makeStandInToken(member.email) });
    else showModal(ProviderStandInScreenRoute, { provider, onToken: (idToken) => send({ idToken }) });
  }

  return (
    <AuthButton
      provider={provider}
      text={`Continue with ${AUTH_PROVIDER_TO_LABEL[provider]}`}
      pending={isLoading}
      disabled={isLoading}
      onPress={() => void prompt()}
    />
  );
}
