import { upperFirst, words } from 'es-toolkit';

/** The label as given (null means none), else the name in start case: "zipCode" gives "Zip Code". */
export function resolveFieldLabel<Label>(label: Label | undefined, name: string): Label | string {
  return label === undefined ? words(name).map(upperFirst).join(' ') : label;
}
