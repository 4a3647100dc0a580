/*
 * Lists the ways to get data in and out of the app and to delete old history. Each link pushes the
 * route of another screen, and nothing is deleted here. The platform decides what stands around
 * the deletion links.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Banner } from '@/components/kit/feedback/Banner';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { PageBody } from '@/components/pages/PageBody';
import { settings } from '@/lib/settings';
import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { DownloadRows } from '@/screens/imports/DownloadRows';
import { ImportFileScreenRoute } from '@/screens/imports/routes';
import { DeleteSyncedSnapshotsScreenRoute, DeleteSyncedTransactionsScreenRoute } from '../routes';

export function DataSettingsScreen() {
  const { push } = useNavigation();
  // On the web, importing and downloading come first. Elsewhere the banner at the end points to
  // the web app instead, so one of the two is shown and not both. The first link of a group has
  // its divider turned off, so a link added above it should take that over.
  return (
    <Screen>
      <PageBody>
        {isWeb && (
          <RowGroup>
            <SegwayLink
              showDivider={false}
              icon="upload"
              title="Import from a file"
              onPress={() => push(ImportFileScreenRoute)}
            />
            <DownloadRows />
          </RowGroup>
        )}
        <RowGroup>
          <SegwayLink
            showDivider={false}
            icon="credit-card"
            title="Delete transaction history"
            titleNumberOfLines={2}
            onPress={() => push(DeleteSyncedTransactionsScreenRoute)}
          />
          <SegwayLink
            icon="layers"
            title="Delete account balance snapshots"
            titleNumberOfLines={2}
            onPress={() => push(DeleteSyncedSnapshotsScreenRoute)}
          />
        </RowGroup>
        {!isWeb && (
          <Banner type="info">
            Need to download your transactions or account balances? Access the web app and go to Settings &gt; Data. It
            is at {settings.webAppUrl}.
          </Banner>
        )}
      </PageBody>
    </Screen>
  );
}
