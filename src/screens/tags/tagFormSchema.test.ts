/*
 * Checks the tag name rules against the fixtures: length, blank names and names already taken.
 */
import { getFormValidationSchema } from './tagFormSchema';
import { SAMPLE_TAGS } from './tags.fixtures';

// 45 and 46 letters sit on either side of the limit. ' vacation ' clashes with 'Vacation' despite
// spaces and case, except when the edited tag is the one that has it.
test.each([
  // name, id of the edited tag, message
  ['x'.repeat(45), undefined, undefined],
  ['x'.repeat(46), undefined, 'Name must be at most 45 characters.'],
  ['  ', undefined, 'Name is required.'],
  [' vacation ', undefined, 'A tag with this name already exists.'],
  [' vacation ', 'tag-1', undefined],
])('the name %j for the tag %s: %s', async (name, id, message) => {
  const validation = getFormValidationSchema(SAMPLE_TAGS, { id }).validate({ name, color: '#000' });
  expect(
    await validation.then(
      () => undefined,
      (error: Error) => error.message,
    ),
  ).toBe(message);
});
