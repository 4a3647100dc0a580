import { isEmptyObject } from 'es-toolkit';
import { APIError } from '@/lib/errors/errors';
import { showAlert } from '@/platform/alert';
import { DEFAULT_ERROR_MESSAGE } from '@common/copy/general';

/** Hands a failure on to the form of rows, which shows the server's words but is silent when there are none. */
export function alertIfUnexplained(error: unknown): never {
  if (!(error instanceof APIError) || isEmptyObject(error.data)) showAlert(DEFAULT_ERROR_MESSAGE);
  throw error;
}
