/*
 * Shows a search field above a body with two states: search results while the search hook returns
 * `found`, and otherwise the top institution groups followed by the manual and import choices. The
 * screen takes its linking actions from useAddAccount and hands them to whichever body is shown,
 * so both start the same flows. The groups' query lives in Groups and so belongs to that body
 * alone. Pressing a group opens TopInstitutionGroupScreenRoute with the group's type and the same
 * allowManualAccount.
 */
import { View } from 'react-native';
import { HAS_OWN_SITE } from '@common/constants/urls';
import { CSV_IMPORT } from '@common/copy/csvImport';
import type { Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import { RowGroup } from '@/components/forms/RowGroup';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { Screen } from '@/components/kit/layout/Screen';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { PageBody } from '@/components/pages/PageBody';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useNavigation } from '@/navigation/useNavigation';
import { isWeb } from '@/platform/device';
import { useReloadOn } from '@/navigation/useReloadOn';
import { ManualAccountTypeListItem } from '@/screens/accounts/shared/ManualAccountTypeListItem';
import { getOrderedInstitutionDataProviders } from '@/screens/institutions/dataProviders';
import { InstitutionRow } from '../components/InstitutionRow';
import { ImportFileScreenRoute } from '@/screens/imports/routes';
import { EquityUnavailableScreenRoute, ImportDataScreenRoute, TopInstitutionGroupScreenRoute } from '../routes';
import { InstitutionSearchResults } from '../select/InstitutionSearchResults';
import { MadeUpBanksNote } from '../select/MadeUpBanksNote';
import { useInstitutionSearch } from '../select/useInstitutionSearch';
import { useSupportedDataProviders } from '../useSupportedDataProviders';
import { SEARCH_INSTITUTIONS_QUERY, TOP_INSTITUTION_GROUPS_QUERY } from './documents';
import { TopInstitutionGroups } from './TopInstitutionGroups';
import { useAddAccount } from './useAddAccount';

interface Props {
  /** Whether an account can be kept by hand instead. */
  allowManualAccount?: boolean;
  initialSearch?: string;
}

interface GroupsProps extends Props {
  onAddManualAccount: () => void;
  onImportFile: () => void;
}

function Groups({ allowManualAccount, onAddManualAccount, onImportFile }: GroupsProps) {
  const { push } = useNavigation();
  const dataProviders = useSupportedDataProviders();
  // The group screen asks the same document with variables from the same hook, cache-first, so
  // this answer can serve it too.
  const { data, error, refetch } = useQuery(TOP_INSTITUTION_GROUPS_QUERY, { variables: { dataProviders } });
  // The error counts only while there is no data, so a failed refetch leaves groups that are
  // already on show in place.
  const { screenError } = useScreenRetry({ error: !data && error, retryFn: refetch });
  useReloadOn(['accounts', 'institutions'], refetch);

  if (!data) return screenError ? <ErrorScreen screenError={screenError} /> : <LoadingArea />;
  // A group without a type has no screen to open, so its press does nothing. Where HAS_OWN_SITE is
  // false the equity handler is undefined, and TopInstitutionGroups then draws no equity card.
  return (
    <PageBody>
      <MadeUpBanksNote institutions={data.topInstitutionGroups?.flatMap((group) => group.institutions ?? []) ?? []} />
      <TopInstitutionGroups
        topInstitutionGroups={data.topInstitutionGroups ?? []}
        equityAccountsCount={data.equityAccountsCount ?? 0}
        onSelectGroup={({ type }) => type && push(TopInstitutionGroupScreenRoute, { type, allowManualAccount })}
        onSelectEquity={HAS_OWN_SITE ? () => push(EquityUnavailableScreenRoute) : undefined}
      />
      <RowGroup isList title="Other ways">
        {allowManualAccount && (
          <ManualAccountTypeListItem title="Add manual account" icon="edit" onPress={onAddManualAccount} />
        )}
        <ManualAccountTypeListItem title={CSV_IMPORT.SUBTITLE} icon="upload" onPress={onImportFile} />
      </RowGroup>
    </PageBody>
  );
}

/** Where every new account begins: an institution to link, or one of the other ways. */
export function LinkInstitutionSelectScreen({ allowManualAccount, initialSearch }: Props) {
  const { selectInstitution, showProviders, addManualAccount, loadingInstitutionId } = useAddAccount();
  const { push } = useNavigation();
  const importFile = () => push(isWeb ? ImportFileScreenRoute : ImportDataScreenRoute);
  const { search, setSearch, found } = useInstitutionSearch(SEARCH_INSTITUTIONS_QUERY, initialSearch);

  // One loading id serves the whole list. While institution A is being opened, A's row shows the
  // spinner and B's row is merely disabled, so no second row can be pressed meanwhile. The more
  // button needs at least two providers, since with one there is nothing to choose.
  const renderItem = (institution: Mobile_InstitutionRowFieldsFragment) => (
    <InstitutionRow
      institution={institution}
      loading={institution.id === loadingInstitutionId}
      disabled={!!loadingInstitutionId}
      onPress={() => selectInstitution(institution)}
      onPressMoreButton={
        getOrderedInstitutionDataProviders(institution).length > 1 ? () => showProviders(institution) : undefined
      }
    />
  );

  // Without allowManualAccount neither body offers an account by hand, but importing a file stays
  // available in both.
  return (
    <Screen>
      <SearchHeader placeholder="Search institutions" value={search} onChangeText={setSearch} />
      <View className="flex-1">
        {found ? (
          <InstitutionSearchResults
            {...found}
            renderItem={renderItem}
            allowManualAccount={allowManualAccount ?? false}
            onPressAddManualAccount={allowManualAccount ? addManualAccount : undefined}
            onPressImportFile={importFile}
          />
        ) : (
          <Groups
            allowManualAccount={allowManualAccount}
            onAddManualAccount={addManualAccount}
            onImportFile={importFile}
          />
        )}
      </View>
    </Screen>
  );
}
