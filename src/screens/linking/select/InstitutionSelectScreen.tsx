/*
 * Lets the user search for an institution, hands the chosen one to the opener's callback and goes
 * back. The typed text lives in useInstitutionSearch, whose `found` decides between the results
 * and the empty label. A row can be pressed directly or opened as a sheet of providers, and both
 * end in `select`.
 */
import {
  Mobile_SearchInstitutionsQueryDocument,
  type Mobile_InstitutionRowFieldsFragment,
} from '@common/generated/graphql';
import { PLAID_EVENT_NAMES } from '@common/constants/linkingAnalytics';
import { Empty } from '@/components/kit/feedback/Empty';
import { Screen } from '@/components/kit/layout/Screen';
import { SearchHeader } from '@/components/kit/lists/SearchHeader';
import { track } from '@/lib/analytics/analytics';
import { useNavigation } from '@/navigation/useNavigation';
import { ManualAccountTypeListRoute } from '@/screens/accounts/routes';
import { InstitutionRow } from '../components/InstitutionRow';
import { InstitutionSelectDataProviderModalRoute } from '../routes';
import { InstitutionSearchResults } from './InstitutionSearchResults';
import { useInstitutionSearch } from './useInstitutionSearch';

/**
 * Exported so that the stories can mock the very document that the screen queries.
 */
export const SEARCH_INSTITUTIONS_QUERY = Mobile_SearchInstitutionsQueryDocument;

interface Props {
  onSelectedInstitution: (institution: Mobile_InstitutionRowFieldsFragment) => void;
  /** Shown until something is typed. */
  initialEmptyLabel?: string;
  initialSearch?: string;
}

/** Finds one institution for whoever opened it, and connects nothing. */
export function InstitutionSelectScreen({ onSelectedInstitution, initialEmptyLabel, initialSearch }: Props) {
  const { goBack, push, showModal } = useNavigation();
  const { search, setSearch, found } = useInstitutionSearch(SEARCH_INSTITUTIONS_QUERY, initialSearch);

  // Tracking doesn't wait for the pause that the search waits for: typing "Bank" letter by letter
  // tracks four events, but may send one query.
  function changeSearch(text: string) {
    setSearch(text);
    track(PLAID_EVENT_NAMES.SEARCH_INSTITUTION, { search: text });
  }

  // The opener gets the institution before this screen goes away.
  function select(institution: Mobile_InstitutionRowFieldsFragment) {
    onSelectedInstitution(institution);
    goBack();
  }

  const renderItem = (institution: Mobile_InstitutionRowFieldsFragment) => (
    <InstitutionRow
      institution={institution}
      onPress={() => select(institution)}
      onPressMoreButton={() =>
        showModal(InstitutionSelectDataProviderModalRoute, {
          institution,
          // The sheet passes the chosen provider, but it is dropped here: the opener is told the
          // institution only. The sheet has been told to close by then, so goBack comes after its
          // dismissal.
          onPressDataProvider: () => select(institution),
          onPressAddManualAccount: () => push(ManualAccountTypeListRoute),
        })
      }
    />
  );

  // `found` carries no ways out, so an empty result here offers neither a manual account nor a
  // file import.
  return (
    <Screen>
      <SearchHeader autoFocus placeholder="Search 13,000+ institutions" value={search} onChangeText={changeSearch} />
      {found ? (
        <InstitutionSearchResults {...found} renderItem={renderItem} />
      ) : (
        <Empty title={initialEmptyLabel} style={{ justifyContent: 'flex-start' }} />
      )}
    </Screen>
  );
}
