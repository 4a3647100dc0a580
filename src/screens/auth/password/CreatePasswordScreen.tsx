/*
 * Lets a member choose a password with the token handed to the screen. The form holds the one
 * field, and submitting sends its value together with the token through the store. Where the
 * person goes next depends on whether this device is signed in.
 */
import { Form } from '@/components/forms/Form';
import { StepPage } from '@/components/pages/StepPage';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useFormFieldFocusOnAppear } from '@/navigation/useFocusOnAppear';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useDispatch, useSelector } from '@/state/hooks';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { resetPasswordAction } from '@/state/user/thunks';
import { FieldGroup, STACKED_FIELD } from '../components/FieldGroup';
import { PasswordField } from '../components/PasswordField';
import { SignupFormButton } from '../components/SignupFormButton';
import { LoginScreenRoute } from '../routes';

/**
 * The key is sent on as it is, so it must stay the same in the focus hook, the initial values, the
 * field's name and the action.
 */
type Values = { new_password: string };

/** For a member who has so far signed in with Apple or Google. The link may be opened on any device. */
export function CreatePasswordScreen({ token }: { token: string }) {
  const dispatch = useDispatch();
  // Read from this device's store, since the token alone does not tell whether the person has a
  // session here.
  const isSignedIn = useSelector(getUserIsLoggedIn);
  const { push, navigateToRouteName, pop } = useNavigation();
  const form = useFormFieldFocusOnAppear<Values>('new_password');

  async function submit(values: Values) {
    await dispatch(resetPasswordAction({ ...values, token })).catch(alertUnlessRefused);
    // Someone signed in goes to their security settings; anyone else goes to the login screen,
    // where the new password can be used.
    if (isSignedIn) {
      navigateToRouteName('SecuritySettings');
      // The link is used up: going back must not lead here.
      pop();
    } else {
      push(LoginScreenRoute);
    }
    showAlert('Password Created!');
  }

  return (
    <StepPage
      title="Create Password"
      subtitle="Create a new password for your Quorvan account by filling out the form below."
    >
      <Form ref={form} initialValues={{ new_password: '' }} onSubmit={submit} className="gap-default">
        <FieldGroup>
          <PasswordField
            {...STACKED_FIELD}
            name="new_password"
            placeholder="8+ characters with a number"
            required
            password
            textContentType="newPassword"
          />
        </FieldGroup>
        <SignupFormButton title="Create Password" />
      </Form>
    </StepPage>
  );
}
