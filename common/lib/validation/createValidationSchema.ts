import { groupBy, isPlainObject, mapValues, startCase } from 'es-toolkit';
import {
  lazy,
  mixed,
  object,
  string,
  type AnyObject,
  type ObjectSchema,
  type StringSchema,
  type TestContext,
} from 'yup';

import { DEFAULT_REQUIRED_MESSAGE } from '@common/rules/texts';
import { BASE_PASSWORD_SCHEMAS, mergePasswordRules } from './passwordRules';

export type ValidationOptions = {
  /** Where the value sits in the form's values; dots separate levels. */
  name: string;
  required?: boolean;
  minLength?: number;
  maxLength?: number;
  email?: boolean;
  url?: boolean;
  password?: boolean;
  /** The name of a field whose value this one must repeat. */
  sameAs?: string;
  label?: string;
  /** The field's name in messages, where `label` doesn't read well. */
  errorLabel?: string;
};

export const validationOptionKeys = [
  'name',
  'required',
  'minLength',
  'maxLength',
  'email',
  'url',
  'password',
  'sameAs',
  'label',
  'errorLabel',
] as const satisfies readonly (keyof ValidationOptions)[];

/** Looks for a field beside the one under test first, then further out. */
function readOtherField({ from = [] }: TestContext, name: string): unknown {
  return from
    .map(({ value }) =>
      name.split('.').reduce<unknown>((node, key) => (isPlainObject(node) ? node[key] : undefined), value),
    )
    .find((value) => value !== undefined);
}

const completeAddress = (text: unknown) =>
  typeof text === 'string' && text && !text.includes('://') ? `https://${text}` : text;

function createTextSchema(field: ValidationOptions) {
  const { name, required, minLength, maxLength, sameAs } = field;
  const label = field.errorLabel ?? field.label ?? startCase(name);

  let schema: StringSchema<string | null | undefined> = field.password
    ? mergePasswordRules(BASE_PASSWORD_SCHEMAS, label)
    : string().label(label);

  schema = required ? schema.trim().required(DEFAULT_REQUIRED_MESSAGE) : schema.nullable();
  if (minLength) schema = schema.min(minLength);
  if (maxLength) schema = schema.max(maxLength);
  if (field.email) schema = schema.email();
  // People leave out the "https://".
  if (field.url) schema = schema.transform(completeAddress).url();
  if (sameAs) {
    schema = schema.test('sameAs', `Does not match ${startCase(sameAs)}`, (_trimmed, context) => {
      // Compared as typed, since that is what the form sends. A field left empty is the business of `required`.
      return !context.originalValue || context.originalValue === readOtherField(context, sameAs);
    });
  }
  return schema;
}

/** Lists, switches and numbers know only `required`: 0 and false pass it, an empty list doesn't. */
function createNonTextSchema({ required }: ValidationOptions) {
  return mixed().test(
    'required',
    DEFAULT_REQUIRED_MESSAGE,
    (value) => !required || !Array.isArray(value) || value.length > 0,
  );
}

function createFieldSchema(field: ValidationOptions) {
  const text = createTextSchema(field);
  const nonText = createNonTextSchema(field);
  return lazy((value: unknown) =>
    typeof value === 'string' || value === null || value === undefined ? text : nonText,
  );
}

function createLevelSchema(fields: readonly ValidationOptions[], depth: number): ObjectSchema<AnyObject> {
  const fieldsByKey = groupBy(fields, ({ name }) => name.split('.')[depth] ?? '');
  return object(
    mapValues(fieldsByKey, (group) => {
      const field = group.findLast(({ name }) => name.split('.').length === depth + 1);
      return field ? createFieldSchema(field) : createLevelSchema(group, depth + 1);
    }),
  );
}

/** The schema of a whole form, from the validation options of its fields. */
export function createValidationSchema(fields: readonly ValidationOptions[]): ObjectSchema<AnyObject> {
  return createLevelSchema(fields, 0);
}
