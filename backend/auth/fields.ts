import { IANAZone } from 'luxon';
import { string } from 'yup';
import { DEFAULT_REQUIRED_MESSAGE, INVALID_EMAIL_MESSAGE } from '../../common/rules/texts.ts';

/** Long enough for any password, code or identity token. */
const MAX_SECRET_LENGTH = 10_000;

export const emailField = () =>
  string()
    .trim()
    .lowercase()
    .required(DEFAULT_REQUIRED_MESSAGE)
    .email(INVALID_EMAIL_MESSAGE)
    .max(254, 'This email is too long');

export const optionalSecretField = () => string().nullable().max(MAX_SECRET_LENGTH, 'This is too long');

export const secretField = () => optionalSecretField().required(DEFAULT_REQUIRED_MESSAGE);

export const nameField = () => string().trim().max(100, 'Please use at most 100 characters.');

export const timezoneField = () =>
  string()
    .nullable()
    .test('zone', 'This time zone is not known.', (zone) => typeof zone !== 'string' || IANAZone.isValidZone(zone));
