/*
 * Builds the form's validation from the household's tags, so that a name another tag has is
 * refused before saving.
 */
import { object, string } from 'yup';
import type { Maybe } from '@common/lib/guards';
import { MAX_TAG_NAME_LENGTH } from '@common/rules/limits';
import { toNameKey } from '@common/rules/names';
import { TAG_NAME_TAKEN_MESSAGE } from '@common/rules/texts';

export function getFormValidationSchema(
  householdTags: readonly { id: string; name: string }[],
  editedTag?: Maybe<{ id?: string }>,
) {
  // Names are compared by key, so 'vacation' clashes with 'Vacation'. For a new tag the id is
  // undefined and no tag is left out.
  const takenNames = new Set(householdTags.filter(({ id }) => id !== editedTag?.id).map(({ name }) => toNameKey(name)));

  // Yup trims before it runs the tests, so two spaces become an empty name and fail `required`.
  return object({
    name: string()
      .trim()
      .required('Name is required.')
      .max(MAX_TAG_NAME_LENGTH, `Name must be at most ${MAX_TAG_NAME_LENGTH} characters.`)
      .test('unique-tag', TAG_NAME_TAKEN_MESSAGE, (name = '') => !takenNames.has(toNameKey(name))),
    color: string().required(),
  });
}
