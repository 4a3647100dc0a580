import { GraphQlMutationError } from '@/lib/errors/errors';
import { showAlert } from '@/platform/alert';
import { GENERAL_ERROR_MESSAGE } from '@common/copy/general';

/** A refusal is told in the server's words, any other failure in general ones. */
export function alertFailedWrite(failure: unknown) {
  showAlert(failure instanceof GraphQlMutationError ? failure.message : GENERAL_ERROR_MESSAGE);
}
