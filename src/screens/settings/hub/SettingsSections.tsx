/*
 * Draws the settings menu from rows that are plain data. For each section, `Rows` leaves out the
 * entries whose route is not registered, and connects the others to their own handler or to
 * navigation by route name. Signing out has no route and is drawn separately, with its handler
 * passed straight to the link.
 */
import { compact } from 'es-toolkit';
import { SectionV2, SectionV2Content, SectionV2Header, SectionV2Title } from '@/components/kit/layout/SectionV2';
import { SegwayLinkV2 } from '@/components/kit/lists/SegwayLinkV2';
import type { IconName } from '@/components/kit/media/Icon';
import { openURL } from '@/lib/links/openURL';
import type { RouteName, RouteProps } from '@/navigation/namedRoutes';
import { getRouteForName } from '@/navigation/routeRegistry';
import { useNavigation } from '@/navigation/useNavigation';
import { getPortalAddress, hasFeaturePortal } from './featurePortal';

/** The screens that open without props. */
type PlainRouteName = { [Name in RouteName]: object extends RouteProps[Name] ? Name : never }[RouteName];

/**
 * A row needs a route, a handler or both, and the union rules out one with neither. With both, as
 * for Categories, the route decides whether the row is shown and the handler what a press does.
 */
type Row = { title: string; icon: IconName; external?: boolean } & (
  { route: PlainRouteName; onPress?: () => void } | { route?: undefined; onPress: () => void }
);

type Props = {
  onCategoriesListClick: () => void;
  onLogout: () => void;
  isSuperuser: boolean;
  isDevelopment: boolean;
  /** Signs the member in to the portal for feature requests, where there is one. */
  productBoardToken: string;
};

function Rows({ title, rows }: { title?: string; rows: Row[] }) {
  const { navigateToRouteName } = useNavigation();
  // Rows without a route, such as the one for feature requests, pass this filter unchecked.
  const shown = rows.filter(({ route }) => !route || getRouteForName(route));
  // Keeps a heading from standing over nothing. The return has to come after the `useNavigation`
  // call, since hooks must run in the same order on each render.
  if (shown.length === 0) return null;

  // First and last are judged by the rows that remain: if Notifications were dropped from the four
  // account rows, Security at index 2 would be the last. The title is the key, so it has to be
  // unique within its section.
  return (
    <SectionV2>
      {!!title && (
        <SectionV2Header>
          <SectionV2Title>{title}</SectionV2Title>
        </SectionV2Header>
      )}
      <SectionV2Content>
        {shown.map(({ route, onPress, ...row }, index) => (
          <SegwayLinkV2
            key={row.title}
            {...row}
            isFirstInSection={index === 0}
            isLastInSection={index === shown.length - 1}
            onPress={onPress ?? (() => route && navigateToRouteName(route))}
          />
        ))}
      </SectionV2Content>
    </SectionV2>
  );
}

/** The way to every settings screen that the app has. */
export function SettingsSections({
  onCategoriesListClick,
  onLogout,
  isSuperuser,
  isDevelopment,
  productBoardToken,
}: Props) {
  // Categories has both a route and a handler, because a press may lead to the tour instead of the
  // list. In the support section a condition that fails leaves a falsy value in the array, which
  // `compact` removes before `Rows` reads the entries. `satisfies` still checks each entry there,
  // so a wrong icon or route name fails to compile.
  return (
    <>
      <Rows
        title="Account"
        rows={[
          { title: 'Profile', icon: 'user', route: 'ProfileSettings' },
          { title: 'Display & Navigation', icon: 'smartphone', route: 'DisplayNavigationSettings' },
          { title: 'Security', icon: 'lock', route: 'SecuritySettings' },
          { title: 'Notifications', icon: 'bell', route: 'NotificationSettings' },
        ]}
      />
      <Rows
        title="Household"
        rows={[
          { title: 'Household', icon: 'home', route: 'HouseholdSettings' },
          { title: 'Members', icon: 'users', route: 'HouseholdMembersScreen' },
          { title: 'Businesses', icon: 'briefcase', route: 'BusinessesSettings' },
          { title: 'Institutions', icon: 'landmark', route: 'InstitutionSettingsScreen' },
          { title: 'Categories', icon: 'grid', route: 'CategoriesListScreen', onPress: onCategoriesListClick },
          { title: 'Merchants', icon: 'store', route: 'MerchantsListScreen' },
          { title: 'Rules', icon: 'zap', route: 'RulesSettings' },
          { title: 'Tags', icon: 'tag', route: 'TagSettingsScreen' },
          { title: 'Receipt Scanning', icon: 'scan-receipt', route: 'MagicImports' },
          { title: 'Receipt Settings', icon: 'receipt', route: 'MagicImportSettings' },
          { title: 'Preferences', icon: 'sliders', route: 'PreferencesSettings' },
          { title: 'Data', icon: 'database', route: 'DataSettings' },
        ]}
      />
      <Rows
        title="Support"
        rows={compact([
          { title: 'Help & Support', icon: 'help-circle', route: 'HelpSettings' },
          { title: 'Demo Mode', icon: 'eye', route: 'PrivacyModeSettings' },
          hasFeaturePortal && {
            title: 'Feature requests',
            icon: 'lightbulb',
            external: true,
            // The address is put together on the press and not while rendering, from the token
            // that the current render was given.
            onPress: () => void openURL(getPortalAddress(productBoardToken)),
          },
          (isSuperuser || isDevelopment) && { title: 'Debug', icon: 'tool', route: 'DebugSettings' },
        ] satisfies (Row | false)[])}
      />
      <SectionV2Content>
        <SegwayLinkV2
          isFirstInSection
          isLastInSection
          title="Sign out"
          icon="log-out"
          color="content.danger"
          showRightIcon={false}
          onPress={onLogout}
        />
      </SectionV2Content>
    </>
  );
}
