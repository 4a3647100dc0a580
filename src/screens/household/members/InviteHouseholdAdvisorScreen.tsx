/*
 * Invites a financial professional by email and then shows how it went, all within one screen. The
 * form submits to invite, which trims the address, asks the server for an access grant and records
 * the outcome. While no outcome is recorded the form is shown; afterwards either the confirmation
 * or the page for an unknown advisor takes its place. Other failures raise an alert and leave the
 * form standing.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { Banner } from '@/components/kit/feedback/Banner';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { Screen } from '@/components/kit/layout/Screen';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { CloseBar } from '@/components/pages/CloseBar';
import { MailboxLink } from '@/components/pages/MailboxLink';
import { PageBody } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText, type QelTextProps } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useWrite } from '@/lib/graphQl/useWrite';
import { externalUrls } from '@/lib/links/externalUrls';
import { linkingOpenUrl } from '@/lib/links/openURL';
import { useModalLabel } from '@/navigation/useModalLabel';
import { useNavigation } from '@/navigation/useNavigation';
import { HOUSEHOLD_ACCESS_GRANTS, MEMBERS } from '@common/copy/members';
import { ErrorCode, Mobile_CreateHouseholdAccessGrantDocument } from '@common/generated/graphql';
import { ADVISOR_MAIL_BODY, getAdvisorMailLink } from './advisorMail';

/**
 * One number serves two statements in the form: how long the access lasts and how long the
 * invitation stays open. Changing the shared constant changes both texts.
 */
const DAYS = HOUSEHOLD_ACCESS_GRANTS.ACCESS_GRANT_DURATION_DAYS;

type Values = { email: string };

/**
 * The props are spread last in Heading and Paragraph, so a caller can add to the defaults or
 * override them, as Invited does to centre its paragraph.
 */
const Heading = (props: QelTextProps) => <QelText role="heading" aria-level={1} size="xl" weight="medium" {...props} />;
const Paragraph = (props: QelTextProps) => <QelText color="secondary" {...props} />;
const ProgramLink = ({ children }: { children: string }) => (
  <ExternalLinkText link={externalUrls.quorvanAdvisorProgram}>{children}</ExternalLinkText>
);

/**
 * Shown both on the form and on the page for an unknown advisor, so the limit is stated before the
 * attempt and again where it may explain the result.
 */
const StandInNotice = () => (
  <Banner type="info" icon="info">
    This server stands in for the program. It knows only the advisors in its settings.
  </Banner>
);

/**
 * Has to be rendered inside the Form, because isSubmitting and handleSubmit come from its context.
 * That is why it is a component of its own and not part of the screen, which renders the Form and
 * so stands outside that context. The send button is disabled while a submission runs, which keeps
 * a second tap from asking for another grant.
 */
function EntryFields() {
  const { dismissModal } = useNavigation();
  const { isSubmitting, handleSubmit } = useFormContext<Values>();
  return (
    <>
      <Heading>Invite your advisor to your household</Heading>
      <Paragraph>
        Use this for financial professionals you work with. They will have access to your account through the{' '}
        <ProgramLink>Quorvan Advisor Program</ProgramLink> and you can revoke access at any time.
      </Paragraph>
      <Paragraph>Access to your household will expire after {DAYS} days.</Paragraph>
      <StandInNotice />
      <RowGroup title="Send invite to this email address">
        <Field.Text name="email" label="Email" placeholder="advisor@example.com" email autoFocus autoComplete="off" />
      </RowGroup>
      <QelText size="sm" color="secondary">
        Invites expire after {DAYS} days for security purposes.
      </QelText>
      <View className="gap-sm">
        <QelButton variant="primary" size="lg" isLoading={isSubmitting} disabled={isSubmitting} onPress={handleSubmit}>
          Send Invite
        </QelButton>
        <QelButton size="lg" onPress={dismissModal}>
          Cancel
        </QelButton>
      </View>
    </>
  );
}

/**
 * Reached when the server doesn't know the address, so no access was granted. It offers a mail to
 * the advisor instead: the text is shown for reading, and the button opens a link built from the
 * address that was entered.
 */
function UnknownAdvisor({ email }: Values) {
  const COPY = MEMBERS.SPONSOR_NOT_FOUND;
  return (
    <PageBody>
      <Heading>{COPY.TITLE}</Heading>
      <Paragraph>
        {COPY.SUBTITLE(email)} <ProgramLink>{COPY.QUORVAN_ADVISOR_ACCOUNT}</ProgramLink>.
      </Paragraph>
      <Paragraph>{COPY.NOTE}</Paragraph>
      <StandInNotice />
      <RowGroup isList title={COPY.SEND_EMAIL_TITLE}>
        <QelText size="sm" className="p-default">
          {ADVISOR_MAIL_BODY}
        </QelText>
      </RowGroup>
      <QelButton variant="primary" size="lg" onPress={() => void linkingOpenUrl(getAdvisorMailLink(email))}>
        {COPY.BUTTON}
      </QelButton>
    </PageBody>
  );
}

/**
 * Receives the trimmed address from the outcome, so the confirmation names exactly what was sent
 * to the server.
 */
function Invited({ email }: Values) {
  return (
    <View className="items-center gap-default p-3xl">
      <CheckCircle size={45} iconSize={22} />
      <Heading>{MEMBERS.ADVISOR_INVITED.TITLE}</Heading>
      <Paragraph className="text-center">{MEMBERS.ADVISOR_INVITED.SUBTITLE(email)}</Paragraph>
      <MailboxLink note={MEMBERS.MAIL_WAITS} />
    </View>
  );
}

export function InviteHouseholdAdvisorScreen() {
  const createGrant = useWrite(Mobile_CreateHouseholdAccessGrantDocument);
  // Undefined means that nothing has been decided and the form is on display. The email is kept
  // next to the result because the form, with its values, is unmounted as soon as this is set.
  const [outcome, setOutcome] = useState<Values & { isInvited: boolean }>();
  useModalLabel('Invite financial professional');

  async function invite(values: Values) {
    const email = values.email.trim();
    // An address of nothing but spaces trims to '' and ends here, with no request and the form
    // still open.
    if (!email) return;
    try {
      await createGrant({ input: { email } });
      // Set only after the awaited write has succeeded, so the confirmation can't appear ahead of
      // the grant.
      setOutcome({ email, isInvited: true });
    } catch (error) {
      // The class is checked before the code because a caught value may be anything, a network
      // failure for instance. An unknown advisor is treated as an outcome with its own page, not
      // as a failed write, so no alert is raised for it.
      const isUnknown = error instanceof GraphQlMutationError && error.code === ErrorCode.SPONSOR_NOT_FOUND;
      if (isUnknown) setOutcome({ email, isInvited: false });
      else alertFailedWrite(error);
    }
  }

  return (
    <Screen>
      <CloseBar />
      {!outcome && (
        <Form<Values> initialValues={{ email: '' }} onSubmit={invite} className="flex-1">
          <PageBody>
            <EntryFields />
          </PageBody>
        </Form>
      )}
      {outcome && (outcome.isInvited ? <Invited email={outcome.email} /> : <UnknownAdvisor email={outcome.email} />)}
    </Screen>
  );
}
