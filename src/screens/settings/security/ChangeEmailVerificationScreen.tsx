/*
 * Completes a change of email with the code sent to the new address. Submitting verifies address
 * and code together, reloads the member in both the app's state and the GraphQL cache, announces
 * the change and opens the security settings. The footer can ask for another code without touching
 * what has been typed.
 */
import { useApolloClient } from '@apollo/client/react';
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { EditorForm } from '@/components/pages/EditorForm';
import { LinkButton } from '@/components/pages/LinkButton';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite, alertUnlessRefused } from '@/lib/errors/alerts';
import { announceChanges } from '@/lib/graphQl/changes';
import { useLoading } from '@/lib/hooks/useLoading';
import { apiGroups } from '@/lib/rest/apiGroups';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { useDispatch } from '@/state/hooks';
import { fetchUserAction } from '@/state/user/thunks';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { SecuritySettingsScreenRoute } from '../routes';

/**
 * Kept as text, so a code with leading zeros such as "012345" keeps its six digits.
 */
type Values = { code: string };

/**
 * The address comes from the form before this one and isn't asked for again.
 */
export function ChangeEmailVerificationScreen({ newEmail }: { newEmail: string }) {
  const { push } = useNavigation();
  const dispatch = useDispatch();
  const client = useApolloClient();
  const [isSending, sendAgain] = useLoading(() => apiGroups.user.resendEmailUpdateVerification());

  const resend = () => {
    // A press while a code is on its way does nothing. The failure handler is the second argument
    // of then, so it covers the sending but not an error in showing the alert.
    if (!isSending) void sendAgain().then(() => showAlert(`Code sent to ${newEmail}`), alertFailedWrite);
  };

  async function submit({ code }: Values) {
    await apiGroups.user.verifyNewEmail({ newEmail, code }).catch(alertUnlessRefused);
    // The address is changed by now, so a reload that fails is no failure of the form.
    await Promise.allSettled([
      dispatch(fetchUserAction()),
      client.query({ query: Common_GetMeDocument, fetchPolicy: 'network-only' }),
    ]);
    // Waits until both reloads have settled, so whoever reacts to it doesn't run ahead of them.
    announceChanges('household');
    push(SecuritySettingsScreenRoute);
  }

  return (
    <Screen>
      <EditorForm<Values>
        submitTitle="Save"
        initialValues={{ code: '' }}
        onSubmit={submit}
        footer={<LinkButton onPress={resend}>Resend code</LinkButton>}
      >
        <QelText size="sm" className="px-xl">
          We just sent a 6-digit code to {newEmail}, enter it below
        </QelText>
        <RowGroup>
          <Field.Text
            name="code"
            placeholder="000000"
            required
            keyboardType="number-pad"
            textContentType="oneTimeCode"
            autoComplete="one-time-code"
          />
        </RowGroup>
        <MailboxLink />
      </EditorForm>
    </Screen>
  );
}
