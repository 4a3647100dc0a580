import { isEqual, mapValues, pickBy } from 'es-toolkit';

type Emptied<Value> = undefined extends Value ? Exclude<Value, undefined> | null : Value;

/**
 * What a person changed in a form, given what it opened with. A save that sends no more than this doesn't undo what
 * others have changed meanwhile. Null stands for a value that was taken away.
 */
export const getChanges = <Values extends object>(values: Values, opened: Values) =>
  mapValues(
    pickBy(values, (value, key) => !isEqual(value, opened[key as keyof Values])),
    (value) => value ?? null,
  ) as { [Key in keyof Values]?: Emptied<Values[Key]> };
