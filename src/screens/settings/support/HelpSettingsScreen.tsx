/*
 * Offers two ways to get help: the help center, which opens as an external page, and a chat, which
 * opens as a modal over the settings so that closing it leads back here. The screen keeps no state
 * and loads nothing itself.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { PageBody } from '@/components/pages/PageBody';
import { externalUrls } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { useNavigation } from '@/navigation/useNavigation';
import { DecagonChatScreenRoute } from '@/screens/support/routes';

export function HelpSettingsScreen() {
  const { showModal } = useNavigation();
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
          <SegwayLink icon="message-circle" title="Contact Us" onPress={() => showModal(DecagonChatScreenRoute)} />
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
