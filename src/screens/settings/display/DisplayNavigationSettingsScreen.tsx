/*
 * Lets the person set the theme and the ownership icons, and links to the screens for the tab
 * order and the app icon. The theme is dispatched to the app's store, while the ownership flag
 * goes through a profile hook whose write can fail. Which rows appear depends on the household's
 * preference, the platform and the iPad split view.
 */
import { VISUAL_APPEARANCE_PREFERENCE_UPDATED } from '@common/constants/analytics';
import { InputRow } from '@/components/forms/InputRow';
import { RowGroup } from '@/components/forms/RowGroup';
import { SettingsToggle } from '@/components/kit/inputs/SettingsToggle';
import { Screen } from '@/components/kit/layout/Screen';
import { SegwayLink } from '@/components/kit/lists/SegwayLink';
import { PageBody } from '@/components/pages/PageBody';
import { QelToast } from '@/components/qel/QelToast';
import { useToast } from '@/components/qel/useToast';
import { track } from '@/lib/analytics/analytics';
import { alertFailedWrite } from '@/lib/errors/alerts';
import { useNavigation } from '@/navigation/useNavigation';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useProfileFlag } from '@/screens/household/shared/useProfileFlag';
import { isIOS } from '@/platform/device';
import { useDispatch, useSelector } from '@/state/hooks';
import { getUiThemePreference } from '@/state/persistentUi/selectors';
import { setUiThemePreference } from '@/state/persistentUi/slice';
import type { UiThemePreference } from '@/theme/Theme';
import { Font } from '@/theme/typography';
import { HAS_OWN_SITE } from '@common/constants/urls';
import { CustomizeIconSettingsScreenRoute, TabNavigationSettingsScreenRoute } from '../routes';

/**
 * Serves both as the picker's options and as the list that `change` checks against, so a theme
 * that is missing here can't be set.
 */
const APPEARANCES: { value: UiThemePreference; label: string }[] = [
  { value: 'light', label: 'Light' },
  { value: 'dark', label: 'Dark' },
  { value: 'system', label: 'System preference' },
];

function AppearanceRow() {
  const dispatch = useDispatch();

  // The picker's value comes in as `unknown`. Finding it among the options gives it the right type
  // without a cast, and a value that matches none is dropped before anything is stored or tracked.
  function change(value: unknown) {
    const appearance = APPEARANCES.find((option) => option.value === value)?.value;
    if (!appearance) return;
    dispatch(setUiThemePreference(appearance));
    track(VISUAL_APPEARANCE_PREFERENCE_UPDATED, { preference: appearance });
  }

  return (
    <InputRow.Picker
      showDivider
      title="Visual Appearance"
      options={APPEARANCES}
      value={useSelector(getUiThemePreference)}
      onChange={change}
      valueStyle={Font.small}
      // Room for the longest word in large text.
      editableAreaStyle={{ minWidth: '45%' }}
    />
  );
}

function OwnershipRow() {
  const toast = useToast(QelToast);
  const [isShown, setIsShown, isLoading] = useProfileFlag('displayOwnershipOnTransactionsList');

  // The `catch` turns a failed write into a message, so the promise that `onValueChange` drops
  // with `void` does not end in an unhandled rejection.
  const change = (value: boolean) =>
    setIsShown(value).catch((error: unknown) =>
      alertFailedWrite(error, { toast, title: 'Unable to update setting. Please try again.' }),
    );

  // A flag that has no value yet is drawn as off. The toggle is disabled while it loads, so nobody
  // can act on that provisional state.
  return (
    <SettingsToggle
      text="Display ownership on transaction list"
      subtitle={`When turned on, ownership icons show up for each item in your mobile Transactions page.${HAS_OWN_SITE ? ' This setting does not affect the web app.' : ''}`}
      value={isShown === true}
      disabled={isLoading}
      onValueChange={(value) => void change(value)}
    />
  );
}

export function DisplayNavigationSettingsScreen() {
  const { push, isIpadSplitView } = useNavigation();
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');

  // The second group has four cases. iOS outside the split view gets both links, and iOS within it
  // only the icon link, which then comes first and so has no divider. Other platforms get only the
  // navigation link, or, in a split view, no group at all; the outer condition prevents an empty
  // one.
  return (
    <Screen>
      <PageBody>
        <RowGroup>
          <AppearanceRow />
          {hasOwners && <OwnershipRow />}
        </RowGroup>
        {(isIOS || !isIpadSplitView) && (
          <RowGroup>
            {/* The split view has no tab bar: its column lists every destination. */}
            {!isIpadSplitView && (
              <SegwayLink
                showDivider={false}
                title="Edit navigation"
                onPress={() => push(TabNavigationSettingsScreenRoute)}
              />
            )}
            {isIOS && (
              <SegwayLink
                showDivider={!isIpadSplitView}
                title="Customize app icon"
                onPress={() => push(CustomizeIconSettingsScreenRoute)}
              />
            )}
          </RowGroup>
        )}
      </PageBody>
    </Screen>
  );
}
