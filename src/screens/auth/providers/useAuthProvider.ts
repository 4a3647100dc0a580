import { getUserAttributionData } from '@/lib/auth/getUserAttributionData';
import { describeFailure, errorAlert } from '@/lib/errors/alerts';
import { APIError, getRefusalText } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { apiGroups } from '@/lib/rest/apiGroups';
import type { AuthProvider, ProviderPayload } from '@/lib/rest/userApi';
import { useNavigation } from '@/navigation/useNavigation';
import { platformName } from '@/platform/device';
import { useDispatch } from '@/state/hooks';
import { startSession } from '@/state/user/thunks';
import { AuthConfirmationScreenRoute } from '../routes';
import { useOpenSurvey } from '../signUp/useOpenSurvey';

type Identity = Pick<ProviderPayload, 'idToken' | 'skipConfirmation' | 'user'>;

interface Options {
  provider: AuthProvider;
  /** Told in place of an alert. Then an address without an account is a problem, too, and gets none. */
  onProblem?: (problem: string) => void;
}

/** Takes a provider's identity token to the server, and on to a sign-in, a sign-up or the question which it shall be. */
export function useAuthProvider({ provider, onProblem }: Options) {
  const dispatch = useDispatch();
  const { push } = useNavigation();
  const openSurvey = useOpenSurvey();

  const [isLoading, send] = useLoading(async (identity: Identity) =>
    apiGroups.user.authenticateUserWithProvider(
      provider,
      { ...identity, trusted_device: true, client_platform: platformName },
      await getUserAttributionData(),
    ),
  );

  async function authenticate({ skipConfirmation = false, ...identity }: Identity) {
    try {
      const { exists, is_new, ...user } = await send({ ...identity, skipConfirmation });
      if (!exists && onProblem) return onProblem(`There is no Quorvan account for ${user.email}.`);
      if (!exists && !skipConfirmation) {
        const onConfirm = () => authenticate({ idToken: identity.idToken, skipConfirmation: true });
        return push(AuthConfirmationScreenRoute, { provider, email: user.email, onConfirm });
      }
      const isSignUp = is_new && skipConfirmation;
      dispatch(startSession(user, { isSignUp }));
      if (isSignUp) openSurvey({ name: user.name, skipVerification: true });
    } catch (error) {
      if (onProblem) return onProblem(getRefusalText(error) ?? describeFailure(error));
      // A refusal may tell the only way in, such as the password for an account with an authenticator.
      errorAlert(error instanceof APIError ? (error.data.detail ?? error.data) : error);
    }
  }

  return { isLoading, authenticate };
}
