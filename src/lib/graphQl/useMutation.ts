/**
 * A write is sent once and never retried. Its promise rejects for a failed request, also when
 * `onError` is given, but resolves for a refusal in the payload: see `throwIfHasMutationErrors`.
 */
export { useMutation } from '@apollo/client/react';
