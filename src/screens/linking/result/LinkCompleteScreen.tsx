/*
 * Closes the linking flow with a heading, any notices about the new accounts and a Continue
 * button. The account ids drive most of it: their number shapes the heading, and the ids
 * themselves go to the check for a bank that is still sending, the notice of doubled accounts and
 * the ownership setup. Whether this was the first linked account decides both the analytics event
 * and where Continue leads.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { ConnectEventNames } from '@common/constants/linkingAnalytics';
import { pluralize } from '@common/lib/pluralize';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Confetti } from '@/components/kit/motion/Confetti';
import { FadeInView } from '@/components/kit/motion/FadeInView';
import { PrimaryButton } from '@/components/kit/buttons/PrimaryButton';
import { PageFooter } from '@/components/pages/PageBody';
import { QelText } from '@/components/qel/QelText';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { DoubledAccountsNotice } from '@/screens/accounts/shared/DoubledAccountsNotice';
import { BANK_IS_SENDING, useIsBankSending } from '@/screens/accounts/shared/useIsBankSending';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { NewAccountOwnershipSetup } from '@/screens/household/NewAccountOwnershipSetup';
import { cn } from '@/theme/classNames';

interface Props {
  institutionName?: string;
  /** The household had no linked account before. */
  isFirstSyncedAccount: boolean;
  /**
   * May be left out or empty; the heading then speaks of one account and nobody is asked about
   * owners.
   */
  accountIds?: readonly string[];
}

function getTitle(institutionName: string | undefined, count: number) {
  // Counts at least one, so that an empty list of ids still reads as a single account.
  const number = Math.max(count, 1);
  // A missing name is filtered out before the join and leaves no double space: without a name or
  // ids the result is "Your account has synced", with Chase and one id "Your Chase account has
  // synced".
  return ['Your', institutionName, pluralize('account', number), pluralize('has', number), 'synced']
    .filter(Boolean)
    .join(' ');
}

/** Says what was linked, and asks who owns it. */
export function LinkCompleteScreen({ institutionName, isFirstSyncedAccount, accountIds = [] }: Props) {
  const { dismissModal, navigateToRouteName } = useNavigation();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const isBankSending = useIsBankSending(accountIds);
  // Without ids there is nothing to assign, and a preference that has no value yet counts as off.
  const asksForOwners = !!hasOwners && accountIds.length > 0;

  // As an effect this runs after the first render and again only if the flag changes, so further
  // renders don't report the same event twice.
  useEffect(() => {
    if (isFirstSyncedAccount) track(ConnectEventNames.FirstCredentialMobile);
  }, [isFirstSyncedAccount]);

  // The content container grows to the height of the scroll view, without which justify-center
  // would have no room to work in. With the ownership setup the content starts at the top instead.
  // The footer begins to fade in after 2000 ms and takes 700 ms, so Continue is fully there after
  // about 2.7 seconds.
  return (
    <Screen safeArea backgroundColor="background.secondary">
      <ScrollView
        className="flex-1"
        bounces={false}
        showsVerticalScrollIndicator={false}
        contentContainerClassName="grow"
      >
        <View
          className={cn(
            'w-full max-w-form grow items-center gap-xl self-center p-xl',
            asksForOwners ? 'justify-start' : 'justify-center',
          )}
        >
          <CheckCircle size={60} iconSize={32} />
          <QelText role="heading" size="lg" weight="medium" className="max-w-4/5 text-center">
            {getTitle(institutionName, accountIds.length)}
          </QelText>
          {isBankSending && (
            <QelText color="secondary" className="text-center">
              {BANK_IS_SENDING}
            </QelText>
          )}
          <DoubledAccountsNotice accountIds={accountIds} />
          {asksForOwners && (
            <View className="self-stretch">
              <NewAccountOwnershipSetup accountIds={accountIds} />
            </View>
          )}
        </View>
      </ScrollView>
      <FadeInView delay={2000} duration={700}>
        <PageFooter>
          <PrimaryButton
            size="large"
            onPress={() =>
              isFirstSyncedAccount ? navigateToRouteName('CustomizeNotificationsScreen') : dismissModal()
            }
          >
            Continue
          </PrimaryButton>
        </PageFooter>
      </FadeInView>
      <Confetti />
    </Screen>
  );
}
