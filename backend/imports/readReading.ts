import { array, boolean, number, object, string } from 'yup';
import { FIELDS } from '../../common/rules/statements/columns.ts';
import { DAY_ORDERS } from '../../common/rules/statements/days.ts';
import { SIGNS } from '../../common/rules/statements/money.ts';
import type { Reading } from '../../common/rules/statements/reading.ts';
import { Refusal } from '../frame/refusal.ts';

const column = number().integer().min(0).max(500);

const schema = object({
  delimiter: string().length(1).required(),
  headingLine: number().integer().min(0).required(),
  columns: object(Object.fromEntries(FIELDS.map((field) => [field, column]))).required(),
  dayOrder: string().oneOf(DAY_ORDERS).required(),
  lastDay: string().matches(/^\d{4}-\d\d-\d\d$/),
  decimal: string().oneOf(['.', ',']).required(),
  signs: string().oneOf(SIGNS).required(),
  outWord: string().max(1000),
  isReversed: boolean().required(),
  areSidesGuessed: boolean().required(),
  isPendingUnbalanced: boolean(),
  headingCurrencies: array(string().max(10).defined()).max(501).required(),
  takesForeign: boolean().required(),
  isOwn: boolean().required(),
});

/** How a file is to be read, from the text of a form. */
export function readReading(text = ''): Reading {
  try {
    return schema.validateSync(JSON.parse(text), { strict: true, stripUnknown: true });
  } catch {
    throw new Refusal('Please say how to read this file.', { field: 'reading' });
  }
}
