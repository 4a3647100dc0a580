/*
 * Reads a flag's treatment as an arm of an experiment, in any letter case, and passes the flag's
 * other fields on without the treatment itself.
 */
import { useFeatureFlag } from './useFeatureFlag';

const NUMBERED_VARIANT = /^va-?(\d+)$/;

/** "ca" is the control arm; "va", "va2" and "VA-2" are variants. */
export function parseExperimentControl<Flag extends { treatment?: string }>({ treatment, ...flag }: Flag) {
  const arm = treatment?.toLowerCase() ?? '';
  // "VA-2" gives "2", while plain "va" has no digits and stays a variant without a number.
  const variantNumber = NUMBERED_VARIANT.exec(arm)?.[1];
  return {
    ...flag,
    isControl: arm === 'ca',
    isVariant: arm === 'va' || variantNumber !== undefined,
    isOff: arm === 'off',
    whichExperimentVariant: variantNumber === undefined ? undefined : Number(variantNumber),
  };
}

export const useExperimentControl = (...flag: Parameters<typeof useFeatureFlag>) =>
  parseExperimentControl(useFeatureFlag(...flag));
