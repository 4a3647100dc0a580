/*
 * Checks the figures of an edited holding: quantity must be above 0, while cost may be null but
 * not 0; the synced variant accepts a missing quantity.
 */
import { number, object } from 'yup';
import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';

export const editHoldingFormValidationSchema = object({
  quantity: number()
    .typeError('Please enter a number')
    .required(DEFAULT_REQUIRED_MESSAGE)
    .moreThan(0, 'This field cannot be zero'),
  cost: number().nullable().moreThan(0, 'This field should be a positive number'),
});

export const editSyncedHoldingFormValidationSchema = object({ quantity: number() });
