import type { RecaptchaProps } from './Recaptcha';

/** A browser has no web view: its bot check is always the server's own question. */
export const Recaptcha = (_props: RecaptchaProps) => null;
