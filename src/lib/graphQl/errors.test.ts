/*
 * Checks how mutation payloads turn into thrown messages, and how a form field picks the errors it
 * shows. One table runs each payload through the helpers that look for a refusal, and a second
 * varies the state of one field while its server errors stay the same.
 */
import {
  getDisplayErrorsForField,
  getFieldApiErrors,
  mutationHasErrors,
  throwIfHasMutationErrors,
  throwIfHasPayloadErrorMessage,
} from './errors';

const fieldErrors = [{ field: 'name', messages: ['Name is taken.'] }];

function messageThrownBy(check: (data: object) => void, data: object) {
  try {
    check(data);
    return undefined;
  } catch (error) {
    return (error as Error).message;
  }
}

test.each([
  // payload, message of any refusal, message of a refusal with its own words
  [{ errors: null }, undefined, undefined],
  [{ errors: [] }, undefined, undefined],
  [null, undefined, undefined],
  [{ errors: { message: 'No.', fieldErrors } }, 'No.', 'No.'],
  [{ errors: [{ message: 'No.' }] }, 'No.', 'No.'],
  [{ errors: { fieldErrors } }, 'Name is taken.', undefined],
  [{ errors: { code: 'ODD' } }, 'The change could not be saved.', undefined],
])('the payload %j', (payload, anyMessage, ownMessage) => {
  // The payload under test stands behind the `__typename` string and a payload with null errors,
  // so the helpers must look past both to find a refusal.
  const data = { __typename: 'Mutation', first: { errors: null }, second: payload };

  expect(mutationHasErrors({ data })).toBe(anyMessage !== undefined);
  expect(messageThrownBy(throwIfHasMutationErrors, data)).toBe(anyMessage);
  expect(messageThrownBy(throwIfHasPayloadErrorMessage, data)).toBe(ownMessage);
});

test.each([
  [{ touched: true }, ['Required', 'Name is taken.']],
  [{ touched: false }, ['Name is taken.']],
  [{ touched: true, onlyShowApiErrors: true }, ['Name is taken.']],
  [{ touched: false, name: 'color' }, []],
])('a field with %j shows %j', (state, shown) => {
  // The spread comes last, so a row can replace the name: with 'color' no server message matches,
  // and the untouched field holds back 'Required' too.
  const fieldApiErrors = getFieldApiErrors({ fieldErrors });
  expect(getDisplayErrorsForField({ name: 'name', validationError: 'Required', fieldApiErrors, ...state })).toEqual(
    shown,
  );
});
