/*
 * Sends the user to the web page where multi-factor authentication is managed, since nothing can
 * be switched here. The text differs between web and phone, while the row below opens the same
 * address on both.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Card } from '@/components/kit/layout/Card';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { PageBody } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { APP_SECURITY_SETTINGS_URL } from '@/lib/links/externalUrls';
import { openURL } from '@/lib/links/openURL';
import { settings } from '@/lib/settings';
import { isWeb } from '@/platform/device';

/**
 * The base address counts only if the first one is relative; an absolute address ignores it. This
 * runs once on import, and an address that can't be parsed would throw there, before a screen is
 * drawn.
 */
const { host } = new URL(APP_SECURITY_SETTINGS_URL, settings.apiUrl);

/** The authenticator is set up on a page of the web app, which can show its QR code to the phone. */
export function MultiFactorAuthenticationScreen() {
  return (
    <Screen>
      <PageBody>
        <Card>
          <QelText size="sm" className="p-default">
            {isWeb ? 'Open the page below' : 'Visit Quorvan in your web browser'} to manage multi-factor authentication.
            This will add another layer of security to your account.
          </QelText>
        </Card>
        <RowGroup>
          <SegwayLink
            external
            showDivider={false}
            color="content.link"
            arrowColor="content.link"
            title={`Open ${host}`}
            onPress={() => void openURL(APP_SECURITY_SETTINGS_URL)}
          />
        </RowGroup>
      </PageBody>
    </Screen>
  );
}
