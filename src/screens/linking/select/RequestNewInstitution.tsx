/*
 * Sends a request to support an institution, then thanks the user and suggests a manual account.
 * RequestNewInstitution holds the one piece of shared state, isSent, which swaps the form for the
 * confirmation. The form reports success through onSent, and the confirmation closes the modal and
 * calls the opener's onFinished. A failed request leaves the form in place.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { HAS_OWN_SITE } from '@common/constants/urls';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';
import { Common_RequestInstitutionDocument } from '@common/generated/graphql';
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { RowGroup } from '@/components/forms/RowGroup';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { Screen } from '@/components/kit/layout/Screen';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { PageBody } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useWrite } from '@/lib/graphQl/useWrite';
import { NavBar } from '@/navigation/bars/NavBar';
import { useNavigation } from '@/navigation/useNavigation';
import { ManualAccountTypeListRoute } from '@/screens/accounts/routes';

/**
 * institutionName goes to the form only, and the other two go to the confirmation only.
 */
interface Props {
  institutionName: string;
  allowManualAccount?: boolean;
  /** After "Okay", but not after leaving in another way. */
  onFinished: () => void;
}

/**
 * The form's values are sent as the mutation's input unchanged, so these names have to match its
 * fields, and so do the `name` props of the fields below.
 */
interface FormValues {
  institutionName: string;
  website: string;
  description: string;
}

/**
 * Starts with the name that the caller passed, such as the text of a search without matches, and
 * the user can still correct it.
 */
function RequestForm({ institutionName, onSent }: Pick<Props, 'institutionName'> & { onSent: () => void }) {
  const { showModalByName } = useNavigation();
  const requestInstitution = useWrite(Common_RequestInstitutionDocument);

  // Catches its own errors, so the form's submit handler doesn't reject.
  async function send(input: FormValues) {
    try {
      await requestInstitution({ input });
      // Reached only if the write succeeded. On an error isSent stays false, so the form remains
      // mounted and the user can send again.
      onSent();
    } catch (error) {
      alertFailedWrite(error, { title: GENERAL_ERROR_MESSAGE });
    }
  }

  // Name and website are required, while the description may stay empty and is then sent as an
  // empty string. The contact form is opened by its route name, so that string has to follow if
  // the route is renamed.
  return (
    <Form<FormValues>
      className="flex-1"
      initialValues={{ institutionName, website: '', description: '' }}
      onSubmit={send}
    >
      <PageBody>
        <QelText>
          Financial companies connect to Quorvan using a secure data provider. If you can't find your account we can ask
          the data provider to support it for you.
        </QelText>
        <RowGroup>
          <Field.Text name="institutionName" label="Name" placeholder="Bank of America" required />
          <Field.Text name="website" label="Website" placeholder="https://bank.example" required url />
          <Field.Text
            name="description"
            label="Description"
            placeholder=""
            multiline
            returnKeyType="done"
            submitBehavior="blurAndSubmit"
            onSubmitEditing={Keyboard.dismiss}
            style={{ minHeight: 72 }}
          />
        </RowGroup>
        <QelText size="sm" color="secondary">
          Responses on this form are logged automatically and do not go to our customer support team. Please fill out
          our{' '}
          <InlineLink size="small" color="content.link" onPress={() => showModalByName('ContactSupportScreen')}>
            contact form
          </InlineLink>{' '}
          to receive assistance from our team.
        </QelText>
        <Form.Button title="Send" disabled={false} />
      </PageBody>
    </Form>
  );
}

/**
 * Two ways lead on from here. "Add manual account" pushes the list of account types without
 * calling onFinished, while "Okay" closes the modal and calls it. allowManualAccount counts as
 * true when left out.
 */
function Sent({ allowManualAccount = true, onFinished }: Omit<Props, 'institutionName'>) {
  const { dismissModal, push } = useNavigation();
  return (
    <PageBody>
      <QelView className="items-center gap-default py-2xl">
        <CheckCircle size={50} iconSize={24} />
        <QelText role="heading" size="xl" weight="medium" className="text-center">
          Connection request sent
        </QelText>
        <QelText className="text-center">Thank you for taking the time to submit this information.</QelText>
        <QelText className="text-center" color="secondary">
          {HAS_OWN_SITE
            ? "Our team reviews new connection requests on a quarterly basis, and we'll do our best to make it happen with our data providers."
            : 'Your household server keeps the request for the person who runs it.'}{' '}
          Please be aware that there's no guarantee or specific timeline for when your institution will be supported.
        </QelText>
        <QelText className="text-center" color="secondary">
          In the meantime, we recommend adding a manual account to track your data from this institution.
        </QelText>
      </QelView>
      {allowManualAccount && (
        <QelButton size="lg" onPress={() => push(ManualAccountTypeListRoute)}>
          Add manual account
        </QelButton>
      )}
      <QelButton
        variant="primary"
        size="lg"
        onPress={() => {
          // Closed first, so that an opener that navigates in onFinished doesn't have its new
          // screen dismissed.
          dismissModal();
          onFinished();
        }}
      >
        Okay
      </QelButton>
    </PageBody>
  );
}

/** Asks for an institution that no search finds. */
export function RequestNewInstitution({ institutionName, ...props }: Props) {
  // The arrow in the bar closes the modal both before and after sending, and doesn't call
  // onFinished.
  const { dismissModal } = useNavigation();
  // Nothing sets this back to false, so a second request needs the screen to be opened anew.
  const [isSent, setIsSent] = useState(false);
  return (
    <Screen>
      <NavBar title="Request new connection" left={{ icon: 'arrow-left', onPress: dismissModal }} />
      {isSent ? <Sent {...props} /> : <RequestForm institutionName={institutionName} onSent={() => setIsSent(true)} />}
    </Screen>
  );
}
