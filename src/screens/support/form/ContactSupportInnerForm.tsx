/*
 * Draws the fields of the support form and works out which of them the chosen topic and reason
 * call for. The values live in the surrounding form's context, and the options and required fields
 * come from useSupportFormOptions. What is required goes up to the parent through
 * onRequiredFieldsChange, so that validation and sending follow the same rules as the display. The
 * reason and the credential also drive a recommended resolution, which is shown between the
 * pickers and the description.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { RowGroup } from '@/components/forms/RowGroup';
import { ToggleFieldWithText } from '@/components/forms/ToggleFieldWithText';
import { InlineError } from '@/components/kit/feedback/InlineError';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { LinkButton } from '@/components/pages/LinkButton';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import { InstitutionSelectScreenRoute } from '@/screens/linking/routes';
import { AttachmentField, type LocalAttachment } from '@/screens/transactions/components/AttachmentField';
import { Mobile_GetLinkedCredentialsDocument } from '@common/generated/graphql';
import { RecommendedResolutionSection } from '../resolutions/RecommendedResolutionSection';
import { useRecommendedResolution } from '../resolutions/useRecommendedResolution';
import { useSupportTeam } from '../useSupportTeam';
import { shouldShowCredentialField, type SupportTicket } from './supportTicket';
import { useSupportFormOptions, type RequiredFields } from './useSupportFormOptions';

type Props = {
  /** What the form was opened with. */
  preset: Pick<SupportTicket, 'credentialId'>;
  /**
   * Attachments are kept outside the form's values, so resetting the form doesn't clear them. Each
   * comes with its own remove function.
   */
  attachments: readonly { value: LocalAttachment; remove: () => void }[];
  onAddAttachment: (file: LocalAttachment) => void;
  onRequiredFieldsChange: (fields: RequiredFields) => void;
};

/**
 * The look that the pickers share. It is spread first, so that a picker's own props win.
 */
const PICKER = { labelOnTop: true, alwaysShowChevron: true, chevronPlacement: 'right' } as const;

function InstitutionNameField() {
  const { values, handleChangeField } = useFormContext<SupportTicket>();
  const { showModal } = useNavigation();
  // What has been typed so far starts the search. Of the chosen institution only the name is
  // taken, and it replaces the text in the field, which can still be edited by hand.
  const search = () =>
    showModal(InstitutionSelectScreenRoute, {
      initialSearch: values.institutionName,
      initialEmptyLabel: 'Search for your institution',
      onSelectedInstitution: ({ name }) => handleChangeField('institutionName')(name),
    });

  return (
    <Field.Text required labelOnTop name="institutionName" label="Institution" placeholder="Its name">
      <View className="mt-xs flex-row">
        <LinkButton onPress={search}>Find it in the list</LinkButton>
      </View>
    </Field.Text>
  );
}

export function ContactSupportInnerForm({ preset, attachments, onAddAttachment, onRequiredFieldsChange }: Props) {
  const { values, setValues } = useFormContext<SupportTicket>();
  const { topic, reason, credentialId } = values;
  const options = useSupportFormOptions({ topic, reason });
  const { canSeeAccounts } = useSupportTeam();
  const { data } = useQuery(Mobile_GetLinkedCredentialsDocument);
  // Empty until the query answers. Until then the institution picker shows only for a preset
  // credential.
  const credentials = data?.credentials ?? [];
  const resolution = useRecommendedResolution({ reason, credentialId });

  const needsInstitution = Boolean(options.requiredFields.institutionName);
  // With a preset credential "7" the picker shows whatever the topic, unless the reason asks for
  // an institution's name: then an empty preset is passed and the typed name takes its place.
  // Without a preset it takes the connection topic, a reason that requires a credential, and at
  // least one credential to choose from.
  const hasCredentialField = shouldShowCredentialField(
    // It is then about an institution other than the preset one.
    needsInstitution ? {} : preset,
    topic,
    credentials.length === 0,
    options.requiredFields,
  );
  // A field that is hidden must not be required, or the form could never be submitted: a member
  // with no credentials would be asked for one without a picker to choose it in. A preset can also
  // show the picker where it is optional.
  const needsCredential = hasCredentialField && Boolean(options.requiredFields.credentialId);
  // Keeps the effect below from running again just because the parent passed a new function.
  const reportRequiredFields = useStableCallback(onRequiredFieldsChange);
  // The object is a new one each time and the parent keeps it in state, so the effect depends on
  // the two booleans instead. It then reports only when one of them flips, and the render that
  // follows in the parent doesn't set it off again.
  useEffect(() => {
    reportRequiredFields({
      ...(needsCredential && { credentialId: true }),
      ...(needsInstitution && { institutionName: true }),
    });
  }, [reportRequiredFields, needsCredential, needsInstitution]);

  // Most households that have one connection ask about it.
  const { prefetchRecommendedResolution } = resolution;
  // With exactly one credential this is its id; with none or with several it is undefined and
  // nothing is fetched ahead. The field itself isn't filled in, so the member still has to choose.
  const onlyCredentialId = needsCredential && credentials.length === 1 ? credentials[0]?.id : undefined;
  useEffect(() => {
    if (onlyCredentialId) prefetchRecommendedResolution({ reason, credentialId: onlyCredentialId });
  }, [prefetchRecommendedResolution, reason, onlyCredentialId]);

  // These returns come after the hooks, which React needs to be called in the same order on each
  // render.
  if (options.isLoadingInitialData) return <LoadingArea />;
  if (options.error) return <InlineError onRetry={options.refetch} />;
  return (
    <>
      <RowGroup>
        <Field.Picker
          {...PICKER}
          required
          name="topic"
          label="Topic"
          placeholder="What is it about?"
          options={options.topicOptions}
          onValueChange={(chosen) => {
            // A reason belongs to its topic, so a new topic clears it in the same update. Choosing
            // the current topic again changes nothing and keeps the reason.
            if (chosen !== topic)
              void setValues({ ...values, topic: chosen as SupportTicket['topic'], reason: undefined });
          }}
        />
        {!!topic && (
          <Field.Picker
            {...PICKER}
            required
            name="reason"
            label="Reason"
            placeholder="What happened?"
            options={options.reasonOptions}
            loading={options.isLoadingReasons}
            disabled={options.isLoadingReasons}
          />
        )}
        {hasCredentialField && (
          <Field.Picker
            {...PICKER}
            required={needsCredential}
            name="credentialId"
            label="Institution"
            placeholder="Which one?"
            options={credentials.map(({ id, institution }) => ({ value: id, label: institution?.name ?? 'Unknown' }))}
          />
        )}
        {needsInstitution && <InstitutionNameField />}
      </RowGroup>

      {resolution.hasResults && !!reason && (
        <RecommendedResolutionSection blocks={resolution.resolutionBlocks} reason={reason} />
      )}

      <RowGroup>
        <Field.Picker
          {...PICKER}
          required
          name="impact"
          label="Impact"
          placeholder="How serious is it?"
          options={options.impactOptions}
        />
        <Field.Text
          required
          multiline
          name="description"
          label="Description"
          placeholder="Tell us what you did, and what you saw."
        />
      </RowGroup>

      <RowGroup>
        <View className="bg-background-primary px-xl py-lg">
          <AttachmentField value={attachments} onAddAttachment={onAddAttachment} />
        </View>
      </RowGroup>

      {canSeeAccounts && (
        <RowGroup>
          <ToggleFieldWithText
            name="grantSupportAccountAccess"
            label="Let support look into your account"
            subtext="For seven days, so that they can see what you see. You can end it in the security settings."
          />
        </RowGroup>
      )}
    </>
  );
}
