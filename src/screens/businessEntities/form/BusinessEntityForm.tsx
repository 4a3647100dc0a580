/*
 * Lets the user add, edit or remove a business. Without a businessEntity the form starts from
 * defaults and a save sends the full set of values; with one, a save sends the id and what has
 * changed. The logo of an existing business takes its own path through useBusinessLogo and is not
 * part of that save. Saving and removing both end in onDone, and only on success.
 */
import { Field } from '@/components/forms/Field';
import { Form } from '@/components/forms/Form';
import { getChanges } from '@/components/forms/getChanges';
import { RowGroup } from '@/components/forms/RowGroup';
import { DeleteRow } from '@/components/pages/DeleteRow';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { alertUnlessRefused } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';
import { showAlert } from '@/platform/alert';
import { DEFAULT_BUSINESS_ENTITY_COLOR } from '../shared/colors';
import { BUSINESS_ENTITY_STRUCTURE_LABELS } from '../shared/constants';
import { useBusinessEntityMutations } from '../useBusinessEntityMutations';
import type { BusinessEntityFieldsFragment, BusinessEntityStructure } from '@common/generated/graphql';
import { useRemoveBusinessEntity } from '../useRemoveBusinessEntity';
import { AppearanceField } from './AppearanceField';
import { useBusinessLogo } from './useBusinessLogo';

export interface BusinessFormValues {
  name: string;
  color: string;
  structure?: BusinessEntityStructure;
  notes: string;
}

/**
 * Object.entries keeps the order of the label map, so reordering that map reorders the picker.
 */
const STRUCTURE_OPTIONS = Object.entries(BUSINESS_ENTITY_STRUCTURE_LABELS).map(([value, label]) => ({ value, label }));

interface Props {
  /** None makes a new one. */
  businessEntity?: BusinessEntityFieldsFragment;
  /** Called once the business has been saved or removed. */
  onDone: () => void;
}

export function BusinessEntityForm({ businessEntity, onDone }: Props) {
  const { upsertBusinessEntity } = useBusinessEntityMutations();
  const [remove, isRemoving] = useRemoveBusinessEntity();
  // Without an id the hook only holds the uploaded logo, and save below has to send it along.
  const logo = useBusinessLogo(businessEntity?.id, businessEntity?.logoUrl);

  // Compares the submitted values with the opened ones, so fields that were left alone are not
  // written back. The notes as they were opened go along as previousNotes even if they did not
  // change. A new business takes the publicId of its logo; during an upload that id is still
  // undefined, which is why the save button is disabled until the upload ends.
  async function save(values: BusinessFormValues, opened: BusinessFormValues) {
    const payload = await upsertBusinessEntity(
      businessEntity
        ? { id: businessEntity.id, ...getChanges(values, opened), previousNotes: opened.notes }
        : { ...values, logoUrl: logo.logo?.publicId },
    ).catch(alertUnlessRefused);
    // Errors in the payload are thrown out of save, while a payload without a business ends in an
    // alert. Either way onDone is not reached and the form stays open.
    if (payload.errors) throw new GraphQlMutationError(payload.errors);
    if (!payload.businessEntity) return showAlert('Failed to save business. Please try again.');
    onDone();
  }

  // Missing texts become empty strings, but a missing structure stays undefined so that the
  // required picker counts as unfilled.
  return (
    <Form<BusinessFormValues>
      className="flex-1"
      initialValues={{
        name: businessEntity?.name ?? '',
        color: businessEntity?.color ?? DEFAULT_BUSINESS_ENTITY_COLOR,
        structure: businessEntity?.structure ?? undefined,
        notes: businessEntity?.notes ?? '',
      }}
      onSubmit={save}
    >
      <PageBody>
        <AppearanceField {...logo} />
        <RowGroup>
          <Field.Text
            name="name"
            label="Name"
            placeholder="Business name"
            autoCapitalize="words"
            required
            autoFocus={!businessEntity}
          />
          <Field.Picker
            name="structure"
            label="Legal structure"
            placeholder="Select a legal structure"
            options={STRUCTURE_OPTIONS}
            required
          />
          <Field.Text name="notes" label="Notes" placeholder="Optional" multiline />
        </RowGroup>
        {businessEntity && (
          <DeleteRow
            title="Remove business"
            isPending={isRemoving}
            onPress={() => void remove(businessEntity).then((isGone) => isGone && onDone())}
          />
        )}
      </PageBody>
      <PageFooter>
        {/* A press shows what is missing. */}
        <Form.Button title="Save business" disabled={logo.isUploading} />
      </PageFooter>
    </Form>
  );
}
