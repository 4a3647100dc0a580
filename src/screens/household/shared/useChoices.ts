import { pickBy } from 'es-toolkit';
import { useCallback, useState } from 'react';
import type { AssignmentValues } from './useAccountAssignments';

/** What has been chosen on a screen, laid over the saved values, which may be reloaded meanwhile. */
export function useChoices(savedValues: AssignmentValues, isOffered: (value?: string) => boolean = () => true) {
  const [allChoices, setChoices] = useState<AssignmentValues>({});
  const choose = useCallback(
    (field: string, value: string) => setChoices((current) => ({ ...current, [field]: value })),
    [],
  );
  const choices = pickBy(allChoices, isOffered);
  const hasChanges = Object.entries(choices).some(([field, value]) => value !== savedValues[field]);
  return { values: { ...savedValues, ...choices }, choose, setChoices, hasChanges };
}
