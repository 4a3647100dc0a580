/*
 * Two form fields that open a selection screen and show the name of the current choice. The
 * selection screens mark "shared" and "no business" with special values, while the form stores
 * null for both. Each field therefore translates twice: to null when a choice comes in, and back
 * to the special value to find the option to show.
 */
import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { OWNERSHIP_SHARED_VALUE } from '@common/lib/ownershipSet';
import { Field } from '@/components/forms/Field';
import { useFormContext } from '@/components/forms/FormContext';
import { useSelectBusinessEntityScreen } from '@/screens/businessEntities/shared/useSelectBusinessEntityScreen';
import { useSelectOwnershipScreen } from '@/screens/household/shared/useSelectOwnershipScreen';
import type { EditAccountValues } from './editAccountForm';

export function OwnerField() {
  const { values, setFieldValue } = useFormContext<EditAccountValues>();
  const { ownershipOptions, showSelectOwnershipScreen } = useSelectOwnershipScreen({
    initialOwnerUserId: values.ownerUser?.id ?? null,
    modal: false,
    // The form keeps an object with an id, not the bare id, so picking user "a" stores { id: 'a' }
    // and picking shared stores null.
    onSelectOwner: ({ value: id }) => void setFieldValue('ownerUser', id === OWNERSHIP_SHARED_VALUE ? null : { id }),
  });
  const owner = ownershipOptions.find(({ value }) => value === (values.ownerUser?.id ?? OWNERSHIP_SHARED_VALUE));

  return (
    <Field.Button
      name="ownerUser"
      label="Owner"
      value={owner?.name ?? ''}
      icon={owner?.smallIcon}
      onPress={showSelectOwnershipScreen}
    />
  );
}

/** Drawn only for a household that has a business. */
export function BusinessField() {
  const { values, setFieldValue } = useFormContext<EditAccountValues>();
  const { businessEntityOptions: options, showSelectBusinessEntityScreen } = useSelectBusinessEntityScreen({
    title: 'Business',
    initialBusinessEntityId: values.businessEntityId,
    modal: false,
    onSelectEntity: ({ value }) =>
      void setFieldValue('businessEntityId', value === BUSINESS_ENTITY_NONE_VALUE ? null : value),
  });
  // True as well for an empty list, so the field is hidden both without options and with only the
  // "none" option. One real business is enough to show it. The check stands after the hooks, which
  // must run on each render.
  if (options.every(({ value }) => value === BUSINESS_ENTITY_NONE_VALUE)) return null;
  // A null id is looked up as the "none" option, so the field shows that option's name.
  const business = options.find(({ value }) => value === (values.businessEntityId ?? BUSINESS_ENTITY_NONE_VALUE));

  return (
    <Field.Button
      name="businessEntityId"
      label="Business"
      value={business?.name ?? ''}
      onPress={showSelectBusinessEntityScreen}
    />
  );
}
