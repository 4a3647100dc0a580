import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { captureException } from '@/lib/errors/errorService';
import { useStableCallback } from '@/lib/hooks/useStableCallback';
import { openURL } from '@/lib/links/openURL';
import { apiGroups } from '@/lib/rest/apiGroups';
import { settings } from '@/lib/settings';
import { useStore } from '@/state/hooks';
import { getUiThemePreference } from '@/state/persistentUi/selectors';
import { MagicLinkEventNames } from '@common/constants/analytics';
import { createQueryString } from '@common/lib/objects';

interface MagicLinkOptions {
  /** Has the server mail the link to the member. */
  sendEmail: boolean;
  openPageOnWeb: boolean;
  /** Where the web app goes after the sign-in. */
  route?: string;
  queryParams?: Record<string, string>;
  /** Takes the place of the error toast. */
  onError?: () => void;
}

/** Gives `generateAndSendMagicLink`, which resolves to a one-time link into the web app, or to nothing after a failure. */
export function useMagicLink() {
  const store = useStore();
  const toast = useToast(QelToast);

  return useStableCallback(async ({ sendEmail, openPageOnWeb, route, queryParams, onError }: MagicLinkOptions) => {
    try {
      track(MagicLinkEventNames.MagicLinkRequested, { route: route ?? 'unknown' });
      const { token } = await apiGroups.user.generateMagicLinkToken({ sendEmail });
      const uiThemePreference = getUiThemePreference(store.getState());
      const query = createQueryString({ token, route, ...queryParams, uiThemePreference });
      const link = `${settings.webAppUrl}/magic-link-login?${query}`;
      if (openPageOnWeb) await openURL(link);
      return link;
    } catch (error) {
      captureException(error);
      if (onError) onError();
      else alertFailedWrite(error, { toast });
      return undefined;
    }
  });
}
