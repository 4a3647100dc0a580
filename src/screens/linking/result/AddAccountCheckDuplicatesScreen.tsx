/*
 * Stands between a provider's flow and the exchange of its result, and asks first whether the same
 * login is linked already. The check's skip callback and the Continue button both end in moveOn,
 * which pushes the loading screen with the result unchanged. Cancel closes the modal instead, and
 * the result is never handed over.
 */
import { useRef } from 'react';
import { Mobile_GetDuplicateCredentialsDocument } from '@common/generated/graphql';
import { isoDateToMonthDayAndYear } from '@common/lib/dates';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { ListBand } from '@/components/kit/lists/ListBand';
import { SectionList } from '@/components/kit/lists/SectionList';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountComponent } from '@/screens/accounts/shared/AccountComponent';
import { LinkLoadingScreenRoute } from '../routes';
import { useCheckForDuplicateCredential } from './useCheckForDuplicateCredential';
import type { LinkResult } from './useExchange';

/** Warns of accounts that may be added a second time. Where there are none, the flow goes on by itself. */
export function AddAccountCheckDuplicatesScreen(result: LinkResult) {
  const { push, dismissModal } = useNavigation();
  // A ref changes at once, where state would wait for the next render and let a second call
  // through. The check may skip again while this screen lies covered, for instance when the store
  // is reset after the link, and another push would start a second exchange.
  const hasMovedOn = useRef(false);
  function moveOn() {
    if (hasMovedOn.current) return;
    hasMovedOn.current = true;
    push(LinkLoadingScreenRoute, result);
  }
  const { hasPotentialDuplicates, credentials, title, subtitle } = useCheckForDuplicateCredential({
    dataProvider: result.dataProvider,
    plaidLinkMetadata: result.plaidMetadata,
    query: Mobile_GetDuplicateCredentialsDocument,
    onSkip: moveOn,
  });

  // This also covers the time until the check has answered, and the moment between a skip and the
  // next screen.
  if (!hasPotentialDuplicates) {
    return (
      <Screen backgroundColor="background.primary">
        <LoadingArea />
      </Screen>
    );
  }
  // Makes one section of each connection, under the day it was added. A connection whose accounts
  // are null or empty yields an empty array, which flatMap drops, so no heading stands without
  // rows: of two connections with 2 and 0 accounts, only the first is shown.
  const sections = credentials.flatMap(({ id, createdAt, accounts }) =>
    accounts?.length ? { id, createdAt, data: accounts } : [],
  );
  return (
    <Screen backgroundColor="background.primary" safeArea>
      <SectionList
        sections={sections}
        keyExtractor={({ id }) => id}
        ListHeaderComponent={
          <QelView className="px-default py-xl">
            <OnboardingHeader title={title ?? ''} subtitle={subtitle} />
          </QelView>
        }
        renderSectionHeader={({ section }) => (
          <ListBand title={`Added on ${isoDateToMonthDayAndYear(section.createdAt ?? '')}`} />
        )}
        renderItem={({ item }) => <AccountComponent account={item} />}
      />
      <PageFooter>
        <QelView className="flex-row justify-between gap-default">
          <QelButton size="md" className="min-w-28" onPress={dismissModal}>
            Cancel
          </QelButton>
          <QelButton variant="primary" size="md" className="min-w-28" onPress={moveOn}>
            Continue
          </QelButton>
        </QelView>
      </PageFooter>
    </Screen>
  );
}
