import type { Visit } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';

/**
 * Whether a member sees the app's tools for those who work on it: the owners of sample households, and whom the server's
 * settings name. It gives no right beyond the member's own household.
 */
export const isSuperuser = (
  { services }: Pick<Visit, 'services'>,
  { email, householdRole }: Pick<Row<'user'>, 'email' | 'householdRole'>,
  { isSample }: Pick<Row<'household'>, 'isSample'>,
) => (isSample && householdRole === 'owner') || services.settings.superusers.includes(email);
