/*
 * Holds the contact form together: it takes the values, checks them, sends them as one ticket and
 * leads on to the success screen. ContactSupportInnerForm reports which fields the chosen reason
 * requires, and that state shapes both the validation schema and the ticket that send builds.
 * Attachments are kept beside the form and are joined to the values only when sending. A failure
 * is told in a toast and leaves the form as it was, so that it can be submitted again.
 */
import { pick } from 'es-toolkit';
import { useEffect, useRef, useState } from 'react';
import { View } from 'react-native';
import type { FormHandle } from '@/components/forms/Form';
import { Screen } from '@/components/kit/layout/Screen';
import { CloseBar } from '@/components/pages/CloseBar';
import { EditorForm } from '@/components/pages/EditorForm';
import { QelText } from '@/components/qel/QelText';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { getRefusalText, isOutcomeUnknown } from '@/lib/errors/errors';
import { announceChanges } from '@/lib/graphQl/changes';
import { useItemArray } from '@/lib/hooks/useItemArray';
import { useDemoHousehold } from '@/lib/privacy/useDemoHousehold';
import { api } from '@/lib/rest/api';
import { useKeyedRequest } from '@/lib/rest/useKeyedRequest';
import { useNavigation } from '@/navigation/useNavigation';
import { appVersion } from '@/platform/appInfo';
import type { LocalAttachment } from '@/screens/transactions/components/AttachmentField';
import { useSelector } from '@/state/hooks';
import { getUserEmail } from '@/state/user/selectors';
import { AnalyticsEventNames } from '@common/constants/analytics';
import { ERROR_TITLES } from '@common/copy/errors';
import { OUTCOME_UNKNOWN_MESSAGE } from '@common/copy/general';
import { SUPPORT } from '@common/copy/support';
import { ContactSupportSuccessScreenRoute } from '../routes';
import { useSupportTeam } from '../useSupportTeam';
import { ContactSupportInnerForm } from './ContactSupportInnerForm';
import { HelpCenterText } from './HelpCenterText';
import { SupportNotice } from './SupportNotice';
import {
  getSupportApi,
  makeSupportFormValidationSchema,
  prepareSupportTicketFormData,
  SUPPORT_FORM_INITIAL_VALUES,
  type SupportTicket,
} from './supportTicket';
import type { RequiredFields } from './useSupportFormOptions';

/**
 * The initial values are laid over those of an empty form, and the user's email goes over both, so
 * a caller can't preset another one.
 */
type Props = {
  initialValues?: Partial<SupportTicket>;
  navTitle?: string;
  title?: string;
  description?: string;
  submitButtonText?: string;
};

/** Sends a message to support. */
export function ContactSupportScreen({
  initialValues,
  navTitle = 'Contact Support',
  title = 'Contact support',
  description,
  submitButtonText = 'Submit issue',
}: Props) {
  const { dismissModal, push, navigateToRouteName } = useNavigation();
  const { isDemoHousehold } = useDemoHousehold();
  const { open: openToast, close: closeToast } = useToast(QelToast);
  const email = useSelector(getUserEmail);
  const { canSeeAccounts } = useSupportTeam();
  const form = useRef<FormHandle<SupportTicket>>(null);
  // Gives each send an idempotency key. As the tests show, submitting again after an unknown
  // outcome reuses the key, while a refusal brings a new one.
  const sendOnce = useKeyedRequest();
  const [attachments, addAttachment] = useItemArray<LocalAttachment>();
  // Empty until the inner form reports. Each report renders the screen again with a schema that
  // fits.
  const [requiredFields, setRequiredFields] = useState<RequiredFields>({});
  useEffect(() => void track(AnalyticsEventNames.SupportTicketFormViewed), []);

  const tell = (toastTitle: string, text?: string) =>
    openToast({ title: toastTitle, description: text, actions: [{ text: 'Dismiss', onPress: closeToast }] });

  // Passed to the success screen, which lies on top of this one, so the form is still mounted and
  // can be reset. The attachments aren't among the form's values and have to be removed one by one
  // before going back.
  function createAnother() {
    form.current?.resetForm();
    for (const { remove } of attachments) remove();
    navigateToRouteName('ContactSupportScreen');
  }

  async function send(values: SupportTicket) {
    // Comes first, so that a demo household neither builds form data nor makes a request.
    if (isDemoHousehold) return tell('Feature disabled', 'This feature is disabled when using a demo account');
    // The ticket is a copy, so the fields keep what was entered. With a reason that requires only
    // the institution's name, a credential chosen earlier becomes undefined and is then left out
    // of the form data. If the screen was opened with a credential, the current choice goes along
    // even where it isn't required.
    const ticket = {
      ...values,
      grantSupportAccountAccess: canSeeAccounts && values.grantSupportAccountAccess,
      // What was entered for another reason stays in its field, which is hidden by now.
      institutionName: requiredFields.institutionName && values.institutionName,
      credentialId: requiredFields.credentialId || initialValues?.credentialId ? values.credentialId : undefined,
      attachments: attachments.map(({ value }) => value),
      appVersion,
    };
    // Preparing the data is inside the try as well, so an attachment that can't be added is told
    // like a failed request.
    try {
      const data = await prepareSupportTicketFormData(ticket, email);
      await sendOnce(ticket, (key) => getSupportApi(api).createTicket(data, key));
    } catch (failure) {
      // Asked before anything else, because the ticket may have been created even though no answer
      // came. An ordinary error message would wrongly say that it wasn't.
      if (isOutcomeUnknown(failure)) return tell(OUTCOME_UNKNOWN_MESSAGE);
      // The server's own words are preferred, as in "It is too large.", and the general text fills
      // in where there are none.
      return tell(ERROR_TITLES.DEFAULT, getRefusalText(failure) ?? SUPPORT.ERROR_TOAST_SUBTEXT);
    }
    // The consent shows in the security settings.
    if (ticket.grantSupportAccountAccess) announceChanges('household');
    // Reached only after a success, since both failure paths return. Closing the success screen
    // dismisses the whole modal, this form included.
    push(ContactSupportSuccessScreenRoute, { onClose: dismissModal, onCreateAnother: createAnother });
  }

  return (
    <Screen backgroundColor="background.page">
      <CloseBar title={navTitle} onClose={dismissModal} />
      <EditorForm<SupportTicket>
        ref={form}
        submitTitle={submitButtonText}
        initialValues={{ ...SUPPORT_FORM_INITIAL_VALUES, ...initialValues, email }}
        isInitialValid={false}
        overrideValidationSchema={makeSupportFormValidationSchema(requiredFields)}
        submitOnLastFieldReturn={false}
        onSubmit={send}
      >
        <View className="gap-xs px-default">
          <QelText role="heading" aria-level={2} size="lg" weight="medium">
            {title}
          </QelText>
          {!!description && <QelText size="sm">{description}</QelText>}
          <HelpCenterText />
        </View>
        <SupportNotice />
        <ContactSupportInnerForm
          preset={pick(initialValues ?? {}, ['credentialId'])}
          attachments={attachments}
          onAddAttachment={addAttachment}
          onRequiredFieldsChange={setRequiredFields}
        />
      </EditorForm>
    </Screen>
  );
}
