import type { Visit } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';

/** Whether a member may act as another who lets support in. */
export const isSupportStaff = ({ services }: Pick<Visit, 'services'>, { email }: Pick<Row<'user'>, 'email'>) =>
  services.settings.supportStaff.includes(email);

/**
 * Whether a member sees the app's tools for those who work on it: the owners of sample households, and whom the server's
 * settings name. It gives no right beyond the member's own household.
 */
export const isSuperuser = (
  { services }: Pick<Visit, 'services'>,
  user: Pick<Row<'user'>, 'email' | 'householdRole'>,
  { isSample }: Pick<Row<'household'>, 'isSample'>,
) =>
  (isSample && user.householdRole === 'owner') ||
  services.settings.superusers.includes(user.email) ||
  isSupportStaff({ services }, user);
