import { useWrite } from '@/lib/graphQl/useWrite';
import { readConnectUrl } from '../connectUrl';
import { CREATE_FINICITY_CONNECT_FIX_URL_MUTATION, CREATE_FINICITY_CONNECT_URL_MUTATION } from './documents';

/** Asks for the address of a new Connect session, for one institution or for any. */
export function useFinicityConnectUrl() {
  const createUrl = useWrite(CREATE_FINICITY_CONNECT_URL_MUTATION);
  return async (variables: { finicityInstitutionId?: string } = {}) => readConnectUrl(await createUrl(variables));
}

/** The same, to repair a connection. */
export function useFinicityFixUrl() {
  const createUrl = useWrite(CREATE_FINICITY_CONNECT_FIX_URL_MUTATION);
  return async (credentialId: string) => readConnectUrl(await createUrl({ credentialId }));
}
