import type { Maybe } from '@common/lib/guards';
import { toNameKey } from '@common/rules/names';

/** Whether somebody has typed an institution's name, in whatever case and spacing. */
export const validateInstitutionNameConfirmation = (typed: Maybe<string>, name: Maybe<string>) =>
  !!typed && !!name && toNameKey(typed) === toNameKey(name);
