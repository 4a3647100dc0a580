import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { useNavigation } from '@/navigation/useNavigation';
import type { RouteProps } from '@/navigation/namedRoutes';

/** Opens the flow that adds an account, by a link to an institution or by hand. */
export function useLinkAccount(params: RouteProps['LinkInstitutionSelectScreen'] = { allowManualAccount: true }) {
  const { showModalByName } = useNavigation();
  return useStableCallback(() => showModalByName('LinkInstitutionSelectScreen', params));
}
