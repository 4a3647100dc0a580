/*
 * Sets a new password with the token from a reset link. The form's two values and the token go out
 * in one request, and only its success leads on to the messages and the navigation. The way to the
 * sign-in screen then depends on whether somebody is signed in here: if not, the screen is simply
 * pushed, otherwise the session is ended first.
 */
import { Form } from '@/components/forms/Form';
import { StepPage } from '@/components/pages/StepPage';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { navigation } from '@/navigation/navigation';
import { useFormFieldFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useDispatch, useSelector } from '@/state/hooks';
import { setDeepLinkToOpen } from '@/state/linking/slice';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { logoutAction, resetPasswordAction } from '@/state/user/thunks';
import { TEST_IDS } from '@common/constants/testIds';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { PasswordField } from '../components/PasswordField';
import { SignupFormButton } from '../components/SignupFormButton';
import { LoginScreenRoute } from '../routes';

type Values = { new_password: string; confirm_password: string };

export function ResetPasswordScreen({ token }: { token: string }) {
  const dispatch = useDispatch();
  const isSignedIn = useSelector(getUserIsLoggedIn);
  const { push } = useNavigation();
  const form = useFormFieldFocusOnAppear<Values>('new_password');

  async function submit(values: Values) {
    // The token is spread in last, so no form value can replace it. A rejection has to stop the
    // function here, because the next line already reports success.
    await dispatch(resetPasswordAction({ ...values, token })).catch(alertUnlessRefused);
    showAlert('Password Successfully Reset', 'You will now be redirected to the log in screen.');
    // Stands before the check for a session, so the stored deep link is cleared on both paths.
    dispatch(setDeepLinkToOpen(null));
    // This is the value from the render that created submit, so it tells the state before the
    // reset was sent.
    if (!isSignedIn) return push(LoginScreenRoute);
    // A reset ends every sign-in, so the next request would close the screen on which the person is signing in again.
    await dispatch(logoutAction());
    // Runs only after the logout has finished. It goes by name, so the string has to match the
    // routeName of LoginScreenRoute.
    navigation.navigate('Login');
  }

  return (
    <StepPage testID={TEST_IDS.RESET_PASSWORD.SCREEN}>
      <Form
        ref={form}
        initialValues={{ new_password: '', confirm_password: '' }}
        onSubmit={submit}
        className="gap-default"
      >
        <FieldGroup>
          <PasswordField
            {...STACKED_FIELD}
            name="new_password"
            placeholder="8+ characters with a number"
            required
            password
            textContentType="newPassword"
          />
          <PasswordField
            {...STACKED_FIELD}
            name="confirm_password"
            placeholder="The same once more"
            required
            sameAs="new_password"
            textContentType="newPassword"
          />
        </FieldGroup>
        <SignupFormButton title="Reset Password" />
      </Form>
    </StepPage>
  );
}
