import { isString } from 'es-toolkit';
import { APIError } from '@/lib/errors/errors';

/** What the server said against a request, in its own words. Nothing for any other failure. */
export function getRefusalText(failure: unknown) {
  if (!(failure instanceof APIError) || failure.status !== 400) return undefined;
  const { error_code: _, ...texts } = failure.data;
  return Object.values(texts).flat().filter(isString).join('\n') || undefined;
}
