import { ValidationError } from 'yup';

import { createValidationSchema, type ValidationOptions } from './createValidationSchema';
import { getMergedSignupPasswordSchema, SIGNUP_PASSWORD_SCHEMAS, validateWithPasswordSchema } from './passwordRules';

const REQUIRED = 'This field is required';

function getErrors(fields: ValidationOptions[], values: object) {
  try {
    createValidationSchema(fields).validateSync(values, { abortEarly: false });
    return [];
  } catch (error) {
    if (!ValidationError.isError(error)) throw error;
    return error.inner.map(({ path, message }) => ({ path, message }));
  }
}

test.each<[Omit<ValidationOptions, 'name'>, unknown, string[]]>([
  [{ required: true }, '   ', [REQUIRED]],
  [{ required: true }, undefined, [REQUIRED]],
  [{ required: true }, null, [REQUIRED]],
  [{ required: true }, [], [REQUIRED]],
  [{ required: true, minLength: 3 }, ['a'], []],
  [{ required: true, minLength: 3 }, 0, []],
  [{ required: true }, false, []],
  [{ email: true }, null, []],
  [{ minLength: 3 }, 'ab', ['First Name must be at least 3 characters']],
  [{ maxLength: 1, label: 'Initial' }, 'ab', ['Initial must be at most 1 characters']],
  [{ email: true, label: 'Yours', errorLabel: 'Email' }, 'a@', ['Email must be a valid email']],
  [{ url: true }, 'nowhere', ['First Name must be a valid URL']],
  [{ url: true }, 'mybank.com', []],
  [{ url: true, required: true }, ' ', [REQUIRED]],
  [{ password: true }, 'letters123', []],
  [
    { password: true },
    'short',
    ['First Name must be at least 8 characters', 'First Name must contain at least 1 number'],
  ],
])('%j with %j gives %j', (options, value, messages) => {
  const errors = getErrors([{ name: 'first_name', ...options }], { first_name: value });
  expect(errors.map(({ message }) => message).sort()).toEqual(messages);
});

test.each([
  ['secret12', 'secret12', []],
  ['secret12 ', 'secret12 ', []],
  ['secret12', 'secret13', [{ path: 'confirm', message: 'Does not match New Password' }]],
  ['secret12', 'secret12 ', [{ path: 'confirm', message: 'Does not match New Password' }]],
])('%j repeated as %j gives %j', (password, confirm, errors) => {
  const fields = [
    { name: 'new_password', required: true },
    { name: 'confirm', required: true, sameAs: 'new_password' },
  ];
  expect(getErrors(fields, { new_password: password, confirm })).toEqual(errors);
});

test('dotted names nest, also when their parent is missing', () => {
  const fields = [{ name: 'home.city', required: true }, { name: 'home.zip' }];
  expect(getErrors(fields, {})).toEqual([{ path: 'home.city', message: REQUIRED }]);
  expect(getErrors(fields, { home: { city: 'Ely' } })).toEqual([]);
});

test.each([
  ['abcde1!', ['Minimum 8 characters']],
  ['abcdef1!', []],
  [`${'a'.repeat(126)}1~`, []],
  [`${'a'.repeat(127)}1~`, ['Maximum 128 characters']],
  ['abcdé 1€', ['At least one symbol']],
  ['abcdef٣!', ['At least one number']],
])('sign-up password %# leaves its rules unmet', (password, unmet) => {
  const checks = SIGNUP_PASSWORD_SCHEMAS.map((rule) => validateWithPasswordSchema('Password', rule, password));
  expect(checks.filter((check) => !check.meetsCriteria).map((check) => check.criteriaMessage)).toEqual(unmet);
  expect(getMergedSignupPasswordSchema('Password').isValidSync(password)).toBe(unmet.length === 0);
});
