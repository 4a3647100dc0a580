import type { ComponentProps, ReactNode } from 'react';
import { FlatList } from 'react-native';
import type { Mobile_InstitutionRowFieldsFragment } from '@common/generated/graphql';
import { Empty } from '@/components/kit/feedback/Empty';
import { ErrorScreen } from '@/components/kit/feedback/ErrorScreen';
import { LoadingArea } from '@/components/kit/feedback/LoadingArea';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useBottomInset } from '@/navigation/useBottomInset';
import { useNavigation } from '@/navigation/useNavigation';
import { LIST_COLUMN } from '@/theme/pageColumn';
import { RequestNewInstitutionRoute } from '../routes';

type Institution = Mobile_InstitutionRowFieldsFragment;

interface Props {
  institutions: readonly Institution[];
  search: string;
  isLoading: boolean;
  screenError?: ComponentProps<typeof ErrorScreen>['screenError'];
  renderItem: (institution: Institution) => ReactNode;
  allowManualAccount?: boolean;
  /** Another way out when nothing matches. */
  onPressAddManualAccount?: () => void;
}

/** What a search for institutions found, or how to go on without. */
export function InstitutionSearchResults({
  institutions,
  search,
  isLoading,
  screenError,
  renderItem,
  allowManualAccount = true,
  onPressAddManualAccount,
}: Props) {
  const { showModal } = useNavigation();
  const paddingBottom = useBottomInset();
  const canRequest = useIsFeatureFlagOn('request-new-institution-mobile', 'on');

  if (isLoading) return <LoadingArea />;
  if (screenError) return <ErrorScreen screenError={screenError} />;
  if (institutions.length === 0) {
    return (
      <Empty
        icon="search"
        title={`No institutions matching "${search}"`}
        customButton={
          <QelView className="mt-default gap-xs">
            {onPressAddManualAccount && (
              <QelButton size="md" onPress={onPressAddManualAccount}>
                Add manual account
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
  return (
    <FlatList
      data={institutions}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <>{renderItem(item)}</>}
      keyboardDismissMode="on-drag"
      keyboardShouldPersistTaps="handled"
      contentContainerStyle={[LIST_COLUMN, { paddingBottom }]}
    />
  );
}
