/*
 * Collects the current password and a new one typed twice, and dispatches them as one change to
 * the account. EditorForm holds what is typed and calls submit with it, and each field's name ties
 * it to a key of Values. The screen waits for the dispatch to settle before it leaves.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelText } from '@/components/qel/QelText';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { PasswordField } from '@/screens/auth/components/PasswordField';
import { useDispatch } from '@/state/hooks';
import { changePasswordAction } from '@/state/user/thunks';

type Values = { current_password: string; new_password: string; confirm_password: string };

/**
 * Kept outside the component so that each render hands the form the same object.
 */
const EMPTY: Values = { current_password: '', new_password: '', confirm_password: '' };

export function ChangePasswordScreen() {
  const { goBack } = useNavigation();
  const dispatch = useDispatch();

  async function submit(values: Values) {
    await dispatch(changePasswordAction(values)).catch(alertUnlessRefused);
    // Leaves first, so that the alert appears over the screen the user came from and not over the
    // filled-in form.
    goBack();
    showAlert('Password Updated!');
  }

  // sameAs names the field that confirm_password is compared with, so renaming new_password means
  // changing it there too.
  return (
    <Screen>
      <EditorForm<Values> submitTitle="Submit" initialValues={EMPTY} onSubmit={submit}>
        <QelText size="sm" className="px-xl">
          This signs out your other devices, such as a phone that you have lost.
        </QelText>
        <RowGroup>
          <PasswordField name="current_password" placeholder="Your password so far" required labelOnTop />
        </RowGroup>
        <RowGroup>
          <PasswordField
            name="new_password"
            placeholder="8+ characters with a number"
            required
            password
            textContentType="newPassword"
            labelOnTop
          />
          <PasswordField
            name="confirm_password"
            placeholder="The same once more"
            required
            sameAs="new_password"
            textContentType="newPassword"
            labelOnTop
          />
        </RowGroup>
      </EditorForm>
    </Screen>
  );
}
