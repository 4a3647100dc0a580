import type { Maybe } from '@common/lib/guards';

/** JavaScript's `\s` holds every blank of Unicode, no-break spaces too. */
const normalize = (text: string) => text.trim().toLowerCase().replace(/\s+/g, ' ');

/** Whether somebody has typed an institution's name, in whatever case and spacing. */
export const validateInstitutionNameConfirmation = (typed: Maybe<string>, name: Maybe<string>) =>
  !!typed && !!name && normalize(typed) === normalize(name);
