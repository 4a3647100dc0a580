/*
 * Starts a change of email, or explains what has to happen first. While a supported sign-in
 * provider is connected, the screen lists the providers and links to the browser for disconnecting
 * them; the form appears only when none is left. Submitting sends the new address with the current
 * password and then opens the verification screen for that address. The providers come from the
 * member's query, and from the route's parameter until that has answered.
 */
import { Field } from '@/components/forms/Field';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { EditorForm } from '@/components/pages/EditorForm';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { AUTH_PROVIDER_TO_LABEL, isSupportedAuthProvider } from '@/lib/auth/providers';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { useQuery } from '@/lib/graphQl/useQuery';
import { APP_SECURITY_SETTINGS_URL } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { apiGroups } from '@/lib/rest/apiGroups';
import { useKeyedRequest } from '@/lib/rest/useKeyedRequest';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { AuthButton } from '@/screens/auth/components/AuthButton';
import { PasswordField } from '@/screens/auth/components/PasswordField';
import { Common_GetMeDocument } from '@common/generated/graphql';
import { ChangeEmailVerificationScreenRoute } from '../routes';

/**
 * These keys have to match the names of the fields below, and the confirmation refers to
 * "new_email" by the same string.
 */
type Values = { new_email: string; confirm_new_email: string; current_password: string };

/**
 * Kept outside the component, so the form is given the same object on each render.
 */
const EMPTY: Values = { new_email: '', confirm_new_email: '', current_password: '' };

interface ConnectedAccountsProps {
  /**
   * Limited to the keys of the label table, so there is a label for each provider drawn. The
   * caller narrows the server's plain strings to these.
   */
  providers: readonly (keyof typeof AUTH_PROVIDER_TO_LABEL)[];
  hasPassword: boolean;
}

/**
 * The buttons are disabled and only state what is connected. Disconnecting happens in the browser,
 * and the link to it is held back from a member without a password, who would lose the way to sign
 * in.
 */
function ConnectedAccounts({ providers, hasPassword }: ConnectedAccountsProps) {
  return (
    <PageBody>
      <QelText size="sm">
        To change your email you&apos;ll need to disconnect from connected accounts and verify a new email.
      </QelText>
      <QelText role="heading" aria-level={2} size="sm" weight="medium" color="secondary">
        Connected accounts
      </QelText>
      {providers.map((provider) => (
        <AuthButton
          key={provider}
          disabled
          provider={provider}
          text={`${AUTH_PROVIDER_TO_LABEL[provider]} is connected`}
        />
      ))}
      {hasPassword ? (
        <RowGroup>
          <SegwayLink
            external
            showDivider={false}
            color="content.link"
            arrowColor="content.link"
            title="Disconnect in your browser"
            onPress={() => void openURL(`${APP_SECURITY_SETTINGS_URL}?task=disconnect`)}
          />
        </RowGroup>
      ) : (
        <QelText size="sm">
          You need a password for that. Create one under Security first, so that you can still sign in.
        </QelText>
      )}
    </PageBody>
  );
}

/** Asks for a code at the new address. Until that is entered, the old one stays. */
export function ChangeEmailFormScreen({ externalAuthProviderNames }: { externalAuthProviderNames: readonly string[] }) {
  const { push } = useNavigation();
  // The query's error isn't read here, because the screen can be drawn from the route's parameter
  // alone.
  const { data, refetch } = useQuery(Common_GetMeDocument);
  // They may have been disconnected in the browser meanwhile.
  useReloadOn(['household'], refetch);
  // An empty list from the server is an answer, and ?? keeps it: with ["google"] passed in and []
  // loaded, the form appears. Providers that the app doesn't support are filtered out and so don't
  // hold the form back.
  const providers = (data?.me.externalAuthProviderNames ?? externalAuthProviderNames).filter(isSupportedAuthProvider);
  const sendOnce = useKeyedRequest();

  async function submit({ new_email: newEmail, current_password }: Values) {
    // The key that sendOnce supplies goes out with the request. The repeated address isn't sent,
    // as it serves only for the comparison within the form.
    await sendOnce(newEmail, (key) =>
      apiGroups.user.createEmailUpdateVerification(newEmail, current_password, key),
    ).catch(alertUnlessRefused);
    // The address goes along because the next screen shows it and sends it again with the code.
    push(ChangeEmailVerificationScreenRoute, { newEmail });
  }

  // Until the member is loaded, hasPassword counts as true, so the link shows first; a loaded
  // false is kept by ?? and brings the hint instead.
  return (
    <Screen>
      {providers.length > 0 ? (
        <ConnectedAccounts providers={providers} hasPassword={data?.me.hasPassword ?? true} />
      ) : (
        <EditorForm<Values> submitTitle="Save" initialValues={EMPTY} onSubmit={submit}>
          <QelText size="sm" className="px-xl">
            Your email will not change until you&apos;ve verified the new email with a code.
          </QelText>
          <RowGroup>
            <Field.Text name="new_email" label="New email" placeholder="name@example.com" required email labelOnTop />
            <Field.Text
              name="confirm_new_email"
              label="Confirm new email"
              placeholder="The same once more"
              required
              email
              sameAs="new_email"
              labelOnTop
            />
            <PasswordField
              name="current_password"
              label="Current password"
              placeholder="Your password"
              required
              labelOnTop
            />
          </RowGroup>
        </EditorForm>
      )}
    </Screen>
  );
}
