/*
 * Fills the place of the results when a search matched nothing, and offers up to three ways on: a
 * manual account, a file import and a request for the institution. The first two appear only if
 * the caller passes their callbacks, the third only if its feature flag is on.
 */
import { Empty } from '@/components/kit/feedback/Empty';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { gql } from '@/lib/graphQl/gql';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useNavigation } from '@/navigation/useNavigation';
import { CSV_IMPORT } from '@common/copy/csvImport';
import { RequestNewInstitutionRoute } from '../routes';
import { MADE_UP_BANKS_TEXT } from './MadeUpBanksNote';

/**
 * An empty result has no institution whose isMadeUp could be read, so the server is asked
 * directly.
 */
export const GET_ARE_INSTITUTIONS_MADE_UP = gql(`
  query Mobile_GetAreInstitutionsMadeUp {
    areInstitutionsMadeUp
  }
`);

/**
 * Leaving out a callback hides its button. allowManualAccount doesn't touch the button here: it is
 * handed on to the request screen, where it governs the button shown after sending.
 */
export interface WaysOut {
  allowManualAccount?: boolean;
  onPressAddManualAccount?: () => void;
  onPressImportFile?: () => void;
}

/** Says why a search for an institution may have found none, and how to go on without. */
export function NoMatchingInstitution({
  search,
  allowManualAccount = true,
  onPressAddManualAccount,
  onPressImportFile,
}: WaysOut & { search: string }) {
  const { showModal } = useNavigation();
  const canRequest = useIsFeatureFlagOn('request-new-institution-mobile', 'on');
  // Until the answer is there, or if it fails, data is undefined and the subtitle is left out.
  const { data } = useQuery(GET_ARE_INSTITUTIONS_MADE_UP);
  return (
    <Empty
      icon="search"
      title={`No institutions matching "${search}"`}
      subtitle={data?.areInstitutionsMadeUp && MADE_UP_BANKS_TEXT}
      customButton={
        <QelView className="mt-default gap-xs">
          {onPressAddManualAccount && (
            <QelButton size="md" onPress={onPressAddManualAccount}>
              Add manual account
            </QelButton>
          )}
          {onPressImportFile && (
            <QelButton size="md" onPress={onPressImportFile}>
              {CSV_IMPORT.SUBTITLE}
            </QelButton>
          )}
          {canRequest && (
            <QelButton
              variant="text"
              size="md"
              onPress={() =>
                showModal(RequestNewInstitutionRoute, {
                  institutionName: search,
                  allowManualAccount,
                  // The route requires this callback, but nothing has to happen here once the
                  // request is done.
                  onFinished: () => {},
                })
              }
            >
              Request new connection
            </QelButton>
          )}
        </QelView>
      }
    />
  );
}
