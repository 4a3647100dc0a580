import { useLoading } from '@/lib/hooks/useLoading';
import type { LoginCredentials } from '@/lib/rest/userApi';
import { useNavigation } from '@/navigation/useNavigation';
import { useDispatch } from '@/state/hooks';
import { loginAction, type LoginResult } from '@/state/user/thunks';
import { BotCheckScreenRoute } from '../routes';

export type Account = Pick<LoginCredentials, 'username' | 'password'>;

/** `[isPending, logIn]`. It runs the bot check when the server asks for one; any other result goes to `onResult`. */
export function useLogIn(onResult: (result: LoginResult, account: Account) => void) {
  const dispatch = useDispatch();
  const { showModal } = useNavigation();

  const [isPending, send] = useLoading((credentials: LoginCredentials) => dispatch(loginAction(credentials)));

  async function logIn(credentials: LoginCredentials) {
    const account = { username: credentials.username, password: credentials.password };
    const result = await send(credentials);
    if (result !== 'CAPTCHA_REQUIRED') return onResult(result, account);
    // An attempt carries one proof only, so a code that was typed has to be sent again afterwards.
    showModal(BotCheckScreenRoute, { onPass: (captcha_token) => void logIn({ ...account, captcha_token }) });
  }

  return [isPending, logIn] as const;
}
