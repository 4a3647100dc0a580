import { errorAlert } from '@/lib/errors/alerts';
import { GraphQlMutationError } from '@/lib/errors/errors';

/** For a form's submission: the form shows the server's refusals itself, but says nothing of a lost request. */
export function alertUnlessRefused(error: unknown): never {
  if (!(error instanceof GraphQlMutationError)) errorAlert(error);
  throw error;
}
