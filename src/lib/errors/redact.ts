const REDACTED = '[REDACTED]';

const SENSITIVE_REQUEST_KEYS = [
  'password',
  'current_password',
  'new_password',
  'totp',
  'recovery_code',
  'demo_password',
  'token',
  'email_otp',
  'captcha_token',
  'confirm_password',
  'code',
  'idToken',
  'id_token',
  'identityToken',
  'authorizationCode',
];

function mask(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(mask);
  if (typeof value !== 'object' || !value || value instanceof FormData) return value;
  return Object.fromEntries(
    Object.entries(value).map(([key, entry]) => [key, SENSITIVE_REQUEST_KEYS.includes(key) ? REDACTED : mask(entry)]),
  );
}

/** Masks secrets at any depth of a record or its JSON text. Any other text is masked whole. */
export function redactSensitiveRequestData(body: unknown): unknown {
  if (typeof body !== 'string') return mask(body);
  try {
    const parsed: unknown = JSON.parse(body);
    const isRecord = typeof parsed === 'object' && parsed !== null && !Array.isArray(parsed);
    return isRecord ? JSON.stringify(mask(parsed)) : REDACTED;
  } catch {
    return REDACTED;
  }
}

/** Masks the request body that a breadcrumb carries under `data.data`. */
export function scrubSensitiveBreadcrumb<T extends { data?: Record<string, unknown> }>(crumb: T): T {
  if (!crumb.data || !('data' in crumb.data)) return crumb;
  return { ...crumb, data: { ...crumb.data, data: redactSensitiveRequestData(crumb.data.data) } };
}

/** An address without its query and fragment, which may hold tokens or personal data. */
export const stripQuery = (url: string) => url.replace(/[?#].*$/s, '');
