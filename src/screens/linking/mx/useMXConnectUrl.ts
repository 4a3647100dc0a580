import {
  Common_CreateMxConnectFixUrlMutationDocument,
  Common_CreateMxConnectUrlMutationDocument,
} from '@common/generated/graphql';
import { useWrite } from '@/lib/graphQl/useWrite';
import { settings } from '@/lib/settings';
import { useTheme } from '@/theme/useTheme';
import { readConnectUrl } from '../connectUrl';

/** Where MX returns to from an institution's own sign-in page. */
const MX_MOBILE_CLIENT_REDIRECT_URL = `${settings.webAppUrl}/links/mx-oauth`;

const useLook = () => ({ isDarkMode: useTheme().uiTheme === 'dark', isMobileWebview: true });

/** Asks for the address of a new widget session, for one institution or for any. */
export function useMXConnectUrl() {
  const look = useLook();
  const createUrl = useWrite(Common_CreateMxConnectUrlMutationDocument);
  return async (mxInstitutionId?: string) =>
    readConnectUrl(await createUrl({ mxInstitutionId, ...look, clientRedirectUrl: MX_MOBILE_CLIENT_REDIRECT_URL }));
}

/** The same, to repair a connection. */
export function useMXFixUrl() {
  const look = useLook();
  const createUrl = useWrite(Common_CreateMxConnectFixUrlMutationDocument);
  return async (credentialId: string) => readConnectUrl(await createUrl({ credentialId, ...look }));
}
