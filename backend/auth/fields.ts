import { IANAZone } from 'luxon';
import { string } from 'yup';

const REQUIRED = 'This field is required';

/** Long enough for any password, code or identity token. */
const MAX_SECRET_LENGTH = 10_000;

export const emailField = () =>
  string().trim().lowercase().required(REQUIRED).email('Please enter a valid email').max(254, 'This email is too long');

export const optionalSecretField = () => string().nullable().max(MAX_SECRET_LENGTH, 'This is too long');

export const secretField = () => optionalSecretField().required(REQUIRED);

export const nameField = () => string().trim().max(100, 'Please use at most 100 characters.');

export const timezoneField = () =>
  string()
    .nullable()
    .test('zone', 'This time zone is not known.', (zone) => typeof zone !== 'string' || IANAZone.isValidZone(zone));
