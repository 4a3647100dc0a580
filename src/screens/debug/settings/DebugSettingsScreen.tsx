/*
 * Builds the debug menu out of groups of rows for the environment, acting as a user, tools, the
 * household and testing. Groups and links that need an account appear only while someone is signed
 * in, whereas the environment, the feature flags and the testing switches can be reached without
 * one. Most household rows get their action from a hook that returns a function, so the work
 * starts on a press and not on render.
 */
import { RowGroup } from '@/components/forms/RowGroup';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { CloseBar } from '@/components/pages/CloseBar';
import { PageBody } from '@/components/pages/PageBody';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { layer } from '@/navigation/layer/commands';
import { useNavigation } from '@/navigation/useNavigation';
import { showAlert } from '@/platform/alert';
import { isIOS } from '@/platform/device';
import { FinanceKitSync } from '@/platform/financeKitSync';
import { CategoriesTourScreenRoute } from '@/screens/categories/routes';
import { DebugWidgetsScreenRoute } from '@/screens/homeScreenWidgets/routes';
import { setFlag } from '@/state/flags/slice';
import { useDispatch, useSelector, useStore } from '@/state/hooks';
import { getUserIsLoggedIn } from '@/state/user/selectors';
import { useTheme } from '@/theme/useTheme';
import { AppleFinanceKitSyncInitiator } from '@common/constants/appleCard';
import { catalogueLayout } from '../catalogueLayout';
import { DebugDeepLinksScreenRoute, DebugFeatureFlagsScreenRoute } from '../routes';
import { ActAsUserRows } from './ActAsUserRows';
import { EnvironmentRows } from './EnvironmentRows';
import { TestingRows } from './TestingRows';
import { useOpenMonthlyReview } from './useOpenMonthlyReview';
import { useResetFinancialInsights } from './useResetFinancialInsights';
import { useResetRecurring } from './useResetRecurring';

/**
 * Flags whose name begins with this record a dismissal; the reset below finds them by it, so other
 * flags keep their value.
 */
const DISMISSAL_PREFIX = 'has-dismissed-';

function useShowDismissedPosts() {
  const dispatch = useDispatch();
  // The store is read at the time of the press instead of through a selector, so the menu doesn't
  // render again whenever a flag changes.
  const store = useStore();
  const toast = useToast(QelToast);
  return () => {
    // The names are gathered before the first dispatch, so the loop works on a fixed list. With
    // none found, nothing is dispatched and the toast still opens.
    const dismissed = Object.keys(store.getState().flags.flags).filter((name) => name.startsWith(DISMISSAL_PREFIX));
    dismissed.forEach((flag) => dispatch(setFlag({ flag, value: false })));
    toast.open({ description: 'The dashboard shows its posts again.' });
  };
}

/**
 * Catches its own failures and shows them as text, which is why the row can call it without
 * awaiting it. The success alert comes only after the sync has resolved.
 */
async function syncFinanceKit() {
  try {
    await FinanceKitSync.performSync(AppleFinanceKitSyncInitiator.UserHistoricalSync);
    showAlert('Success', 'FinanceKit has been synced');
  } catch (error) {
    showAlert('Error', String(error));
  }
}

/**
 * Kept apart from the screen so that its hooks run only when it is mounted, which is while someone
 * is signed in. The FinanceKit row is for iOS alone.
 */
function HouseholdRows() {
  const { push } = useNavigation();
  const resetRecurring = useResetRecurring();
  const resetFinancialInsights = useResetFinancialInsights();
  const showDismissedPosts = useShowDismissedPosts();
  const openMonthlyReview = useOpenMonthlyReview();
  return (
    <RowGroup title="Household">
      <SegwayLink showDivider={false} title="Reset recurring search" onPress={resetRecurring} />
      <SegwayLink title="Reset financial insights" onPress={() => void resetFinancialInsights()} />
      <SegwayLink title="Show dismissed posts" onPress={showDismissedPosts} />
      {isIOS && <SegwayLink title="Sync FinanceKit" onPress={() => void syncFinanceKit()} />}
      <SegwayLink title="Categories tour" onPress={() => push(CategoriesTourScreenRoute)} />
      <SegwayLink title="Monthly review" onPress={openMonthlyReview} />
    </RowGroup>
  );
}

export function DebugSettingsScreen() {
  // The close bar is drawn only when there is a modal to close.
  const { push, canCloseModal } = useNavigation();
  // The catalogue is opened through the layer commands with a layout built from the current theme,
  // not through a route like the other tools. Its row exists in development builds only, where
  // __DEV__ is true.
  const theme = useTheme();
  const isSignedIn = useSelector(getUserIsLoggedIn);

  return (
    <Screen>
      {canCloseModal() && <CloseBar title="Debug" />}
      <PageBody>
        <EnvironmentRows />
        {isSignedIn && <ActAsUserRows />}
        <RowGroup title="Tools">
          <SegwayLink showDivider={false} title="Feature flags" onPress={() => push(DebugFeatureFlagsScreenRoute)} />
          {isSignedIn && <SegwayLink title="Deep links" onPress={() => push(DebugDeepLinksScreenRoute)} />}
          {isSignedIn && <SegwayLink title="Preview Widgets" onPress={() => push(DebugWidgetsScreenRoute)} />}
          {__DEV__ && <SegwayLink title="Storybook" onPress={() => layer.showModal(catalogueLayout(theme))} />}
        </RowGroup>
        {isSignedIn && <HouseholdRows />}
        <TestingRows />
      </PageBody>
    </Screen>
  );
}
