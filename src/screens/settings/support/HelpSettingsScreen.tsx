import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { PageBody } from '@/components/pages/PageBody';
import { externalUrls } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { isRouteRegistered } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';

export function HelpSettingsScreen() {
  const { showModalByName } = useNavigation();
  return (
    <Screen>
      <PageBody>
        <RowGroup>
          <SegwayLink
            external
            icon="help-circle"
            title="Help Center"
            showDivider={false}
            onPress={() => void openURL(externalUrls.helpDesk)}
          />
          {isRouteRegistered('DecagonChatScreen') && (
            <SegwayLink icon="message-circle" title="Contact Us" onPress={() => showModalByName('DecagonChatScreen')} />
          )}
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
