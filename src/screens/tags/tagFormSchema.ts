import { object, string } from 'yup';
import type { Maybe } from '@common/lib/guards';

const MAX_NAME_LENGTH = 45;

const comparable = (name = '') => name.trim().toLowerCase();

export function getFormValidationSchema(
  householdTags: readonly { id: string; name: string }[],
  editedTag?: Maybe<{ id?: string }>,
) {
  const takenNames = new Set(
    householdTags.filter(({ id }) => id !== editedTag?.id).map(({ name }) => comparable(name)),
  );

  return object({
    name: string()
      .trim()
      .required('Name is required.')
      .max(MAX_NAME_LENGTH, `Name must be at most ${MAX_NAME_LENGTH} characters.`)
      .test('unique-tag', 'A tag with this name already exists.', (name) => !takenNames.has(comparable(name))),
    color: string().required(),
  });
}
