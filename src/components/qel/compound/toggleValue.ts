/** The selection after a press on `value`: it leaves if it was in, else it joins (or, when single, replaces) the rest. */
export function toggleValue(selection: readonly string[], value: string, multiple: boolean): string[] {
  if (selection.includes(value)) return selection.filter((other) => other !== value);
  return multiple ? [...selection, value] : [value];
}
