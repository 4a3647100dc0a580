/*
 * Asks the server for the link token that a Plaid session needs, and turns an answer without one
 * into a rejection. Each request also carries the platform's way back to the app: a redirect URI
 * on iOS, a package name on Android.
 */
import { GraphQlMutationError } from '@/lib/errors/errors';
import { useLoading } from '@/lib/hooks/useLoading';
import { useWrite } from '@/lib/graphQl/useWrite';
import { settings } from '@/lib/settings';
import { androidPackage } from '@/platform/appInfo';
import { isAndroid, isIOS } from '@/platform/device';
import {
  Mobile_CreatePlaidLinkTokenMutationDocument,
  type Mobile_CreatePlaidLinkTokenMutationMutationVariables,
} from '@common/generated/graphql';

/** How an institution's own sign-in page gets back to the app. */
const getReturnAddress = () => ({
  ...(isIOS && { redirectUri: `${settings.webAppUrl}/links/plaid-link` }),
  ...(isAndroid && { androidPackageName: androidPackage }),
});

/** `[createLinkToken, { loading }]`. It rejects when the server gives no token. */
export function usePlaidLinkToken() {
  const send = useWrite(Mobile_CreatePlaidLinkTokenMutationDocument);
  const [loading, createLinkToken] = useLoading(
    async (variables?: Mobile_CreatePlaidLinkTokenMutationMutationVariables) => {
      // The caller's variables are spread last, so they win over the return address.
      const { linkToken, error } = await send({ ...getReturnAddress(), ...variables });
      // A request can succeed and still bring a refusal, so a missing token counts as a failure
      // even without a message.
      if (error || !linkToken) throw new GraphQlMutationError({ message: error });
      return linkToken;
    },
  );
  return [createLinkToken, { loading }] as const;
}
