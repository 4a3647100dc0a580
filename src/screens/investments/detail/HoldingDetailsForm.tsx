/*
 * Edits the figures of a holding in place, without a save button. Leaving a field submits the
 * form, save compares the new values with the opened ones in the shape the server takes, and what
 * differs goes into one mutation. If that fails, the form handle in the ref is used to put back
 * the old values, unless the outcome is unknown. Which rows appear, and which can be typed in,
 * depends on whether the holding is manual and whether it stands for an aggregate.
 */
import { isEmptyObject } from 'es-toolkit';
import { useRef } from 'react';
import { HOLDING_SECURITY_TYPE_SELECT_OPTIONS } from '@common/constants/investments';
import type { HoldingFieldsFragment } from '@common/generated/graphql';
import { isNotNil, type Maybe } from '@common/lib/guards';
import { formatTwelveDecimalPlaces, parseNumber, replaceNanWithZero } from '@common/lib/numbers';
import { Field } from '@/components/forms/Field';
import { Form, type FormHandle } from '@/components/forms/Form';
import { getChanges } from '@/components/forms/getChanges';
import { InputRow } from '@/components/forms/InputRow';
import { NumericField } from '@/components/forms/NumericField';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { isOutcomeUnknown } from '@/lib/errors/errors';
import { logAPIError } from '@/lib/errors/reporting';
import { useWrite } from '@/lib/graphQl/useWrite';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { spacePx } from '@/theme/tokens';
import { UPDATE_HOLDING_MUTATION } from '../documents';

/**
 * The revert loop in save walks these names, so a field added to Values has to be added here too
 * or a refused change to it would stay on screen.
 */
const FIELD_NAMES = ['securityType', 'quantity', 'cost'] as const;

/** In line with the chart above and the accounts below. */
const ROW_INSET = { paddingHorizontal: spacePx.default };

interface Values {
  securityType: string;
  quantity: string;
  cost: number | null;
}

/**
 * Maps form values to the mutation's names and types: cost becomes costBasis, and a quantity that
 * parses to NaN becomes 0. Save runs both sides through it, so two spellings of the same number
 * are no change.
 */
const toInput = ({ securityType, quantity, cost }: Values) => ({
  securityType,
  quantity: replaceNanWithZero(parseNumber(quantity)),
  costBasis: cost,
});

interface Props {
  holding: HoldingFieldsFragment;
  /**
   * Fills the cost field; when it is null the field starts out empty.
   */
  basis: Maybe<number>;
  quantity: Maybe<number>;
  totalValue: Maybe<number>;
  /** An aggregate can only be read. */
  isHoldingAggregate?: boolean;
}

/** Saves each change when its field is left. A refused one is taken back; one whose answer was lost is sent again. */
export function HoldingDetailsForm({ holding, basis, quantity, totalValue, isHoldingAggregate = false }: Props) {
  const updateHolding = useWrite(UPDATE_HOLDING_MUTATION);
  const form = useRef<FormHandle<Values>>(null);
  const initialValues = {
    securityType: holding.type,
    quantity: formatTwelveDecimalPlaces(quantity),
    cost: basis ?? null,
  };
  // Governs quantity and cost. The type picker depends on the aggregate flag alone, so it is also
  // offered for a holding that isn't manual.
  const isEditable = holding.isManual && !isHoldingAggregate;

  async function save(values: Values, opened: Values) {
    const changes = getChanges(toInput(values), toInput(opened));
    if (isHoldingAggregate || isEmptyObject(changes)) return;
    try {
      // Just the changed fields go along with the id. Raising the quantity from 10 to 12 sends the
      // id and quantity 12, and leaves type and cost out.
      await updateHolding({ input: { id: holding.id, ...changes } });
    } catch (failure) {
      alertFailedWrite(failure);
      logAPIError(failure);
      // The server may have saved the change, so putting the old value back could show a figure
      // that is no longer true.
      if (isOutcomeUnknown(failure)) return;
      // A field that has been edited since keeps its newer value.
      for (const name of FIELD_NAMES) {
        // If 10 was changed to 12 and refused, a field still reading 12 returns to 10, while one
        // that reads 15 by now is left alone. For a field that wasn't part of the change this sets
        // the value it already has.
        if (form.current?.values[name] === values[name]) void form.current.setFieldValue(name, opened[name]);
      }
    }
  }

  return (
    <Form
      ref={form}
      submitOnBlur
      shouldFocusNextFieldOnBlur={false}
      enableReinitialize
      initialValues={initialValues}
      onSubmit={save}
    >
      {!isHoldingAggregate && (
        <Field.Picker
          name="securityType"
          label="Type"
          touchableStyle={ROW_INSET}
          options={HOLDING_SECURITY_TYPE_SELECT_OPTIONS}
        />
      )}
      {isNotNil(quantity) && (
        <NumericField
          required
          hideRequiredIndicator
          contextMenuHidden
          name="quantity"
          label="Quantity"
          touchableStyle={ROW_INSET}
          placeholder="0.00"
          disabled={!isEditable}
        />
      )}
      {isEditable && (
        <Field.Currency allowCents allowNullableValues name="cost" label="Cost" touchableStyle={ROW_INSET} />
      )}
      {!holding.isManual && isNotNil(totalValue) && (
        <InputRow.Text disabled title="Value" value={formatCurrency(totalValue)} touchableStyle={ROW_INSET} />
      )}
    </Form>
  );
}
