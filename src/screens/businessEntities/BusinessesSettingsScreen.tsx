/*
 * Lists the household's businesses and lets the user add, edit and assign them, or choose whether
 * the budget includes them. Without a business it offers the set-up flow instead. Businesses and
 * household preferences come from two queries: the page waits for the first load of both, and a
 * retry repeats both. The switch and the screen read the same preference through the same hook, so
 * a change made in the switch also decides which notes the screen shows.
 */
import { compact } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import type { ContextMenuAction } from '@/components/kit/overlays/ContextMenu';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { PageBody } from '@/components/pages/PageBody';
import { PageSkeleton } from '@/components/pages/PageSkeleton';
import { QelText } from '@/components/qel/QelText';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { openURL } from '@/lib/links/openURL';
import { ContextMenuNavButton } from '@/navigation/bars/ContextMenuNavButton';
import { NavBar } from '@/navigation/bars/NavBar';
import { makeLayoutComponent } from '@/navigation/layouts';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { useBusinessEntities } from './shared/useBusinessEntities';
import { useHouseholdPreferences } from '@/screens/household/shared/useHouseholdPreferences';
import { BUSINESS_TRACKING_WALKTHROUGH_URL } from '@common/constants/urls';
import { BusinessEntitiesSetupCta } from './shared/BusinessEntitiesSetupCta';
import { BusinessEntityCard } from './BusinessEntityCard';
import {
  BulkEditAccountBusinessEntityModalRoute,
  BusinessEntityFormScreenRoute,
  BusinessEntitySetupFlowRoute,
} from './routes';
import { BusinessEntitySetupStep } from './setupSteps';

const source = 'settings';

const BUDGETING = {
  title: 'Include in budgeting',
  text: 'When turned on, income and expenses from your businesses are included in your household budget. Turn this off to keep business activity separate from your personal spending plan.',
};

function TopBar({ hasBusiness }: { hasBusiness: boolean }) {
  const { push, showModal } = useNavigation();
  // Kept between renders because the bar receives it as a component: React would remount the menu
  // if its type were new on each render. It is rebuilt when the first business arrives or the last
  // one goes, as its actions differ.
  const menu = useMemo(() => {
    // `hasBusiness &&` leaves a false in the list when there is nothing to assign, and `compact`
    // takes it out.
    const actions = compact<ContextMenuAction | false>([
      { title: 'Watch walkthrough', icon: 'play', onPress: () => void openURL(BUSINESS_TRACKING_WALKTHROUGH_URL) },
      hasBusiness && {
        title: 'Edit account assignments',
        icon: 'edit-2',
        onPress: () => showModal(BulkEditAccountBusinessEntityModalRoute),
      },
    ]);
    return makeLayoutComponent(ContextMenuNavButton, { actions });
  }, [hasBusiness, showModal]);

  return (
    <NavBar
      title="Businesses"
      right={[
        hasBusiness && {
          icon: 'plus',
          accessibilityLabel: 'Add a business',
          onPress: () => push(BusinessEntityFormScreenRoute),
        },
        { component: menu },
      ]}
    />
  );
}

/**
 * The preference stores an exclusion while the switch speaks of inclusion, so the value is negated
 * on the way in and on the way out: turning the switch off saves `excludeBusinessFromBudget:
 * true`. A preference that is missing reads as included.
 */
function BudgetingSwitch() {
  const { householdPreferences, updateHouseholdPreferences } = useHouseholdPreferences();
  return (
    <RowGroup>
      <InputRow.Switch
        title={BUDGETING.title}
        tooltip={BUDGETING}
        value={!householdPreferences?.excludeBusinessFromBudget}
        onChange={(isIncluded) => {
          updateHouseholdPreferences({ excludeBusinessFromBudget: !isIncluded }).catch(alertFailedWrite);
        }}
      />
    </RowGroup>
  );
}

export function BusinessesSettingsScreen() {
  const { push } = useNavigation();
  const { businessEntities, isLoadingInitialData, error, refetch } = useBusinessEntities();
  // Shows cached preferences at once and still asks the server, as the setting may have been
  // changed on another device.
  const preferences = useHouseholdPreferences({ fetchPolicy: 'cache-and-network' });
  useReloadOn(['businesses', 'accounts', 'transactions'], refetch);

  const hasBusiness = businessEntities.length > 0;
  const isLeftOut = Boolean(preferences.householdPreferences?.excludeBusinessFromBudget);
  // The switch stays where it has just been used, so that it can be turned back.
  const [wasLeftOut, setWasLeftOut] = useState(isLeftOut);
  // Setting state during a render makes React render again at once, and the check of `wasLeftOut`
  // keeps that from looping. The initial state isn't enough, since the preferences may load after
  // the first render. Nothing sets it back to false: once the exclusion has been seen, turning the
  // switch on makes `isLeftOut` false, but the switch stays until the screen is left.
  if (isLeftOut && !wasLeftOut) setWasLeftOut(true);
  const isLoading = isLoadingInitialData || preferences.isLoadingInitialData;
  // An error takes over the screen only when its query has nothing to show. If a reload fails
  // while businesses are listed, the list stays.
  const { screenError } = useScreenRetry({
    error: (!hasBusiness && error) || (!preferences.householdPreferences && preferences.error),
    retryFn: () => Promise.all([refetch(), preferences.refetch()]),
  });

  // Starts at the last part of the flow, since a household with a business has no need of the
  // earlier steps to read the guide.
  const openGuide = () =>
    push(BusinessEntitySetupFlowRoute, { source, initialStep: BusinessEntitySetupStep.Education });

  return (
    <Screen screenError={screenError}>
      <TopBar hasBusiness={hasBusiness} />
      {isLoading ? (
        <PageSkeleton shape="groups" />
      ) : (
        <PageBody>
          {hasBusiness ? (
            <>
              <QelText size="sm" color="secondary">
                Business activity currently rolls up into your overall household view. You can make the most out of
                business tracking by picking up where you left off in our{' '}
                <InlineLink size="small" color="content.link" onPress={openGuide}>
                  setup guide
                </InlineLink>
                .
              </QelText>
              <BudgetingSwitch />
              {isLeftOut && (
                <QelText size="sm" color="secondary">
                  Your budget may still plan for what your businesses earn. Change those plans, too.
                </QelText>
              )}
              <RowGroup>
                {businessEntities.map((businessEntity) => (
                  <BusinessEntityCard
                    key={businessEntity.id}
                    businessEntity={businessEntity}
                    onEdit={() => push(BusinessEntityFormScreenRoute, { businessEntity })}
                  />
                ))}
              </RowGroup>
            </>
          ) : (
            <>
              <RowGroup>
                <BusinessEntitiesSetupCta onPress={() => push(BusinessEntitySetupFlowRoute, { source })} />
              </RowGroup>
              {wasLeftOut && (
                <>
                  <BudgetingSwitch />
                  <QelText size="sm" color="secondary">
                    While this is off, the budgets of past months leave out the businesses that you have removed.
                  </QelText>
                </>
              )}
            </>
          )}
        </PageBody>
      )}
    </Screen>
  );
}
