/*
 * Explains a broken connection in full and offers a way to update it or to get help. The text
 * comes from the account passed in, while a query for the same account runs beside it and is
 * repeated when accounts or institutions change. Once that query shows no connection status any
 * more, the screen goes back by itself.
 */
import { useEffect } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { Icon } from '@/components/kit/media/Icon';
import { Markdown } from '@/components/kit/text/Markdown';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelText } from '@/components/qel/QelText';
import { useQuery } from '@/lib/graphQl/useQuery';
import { useLoading } from '@/lib/hooks/useLoading';
import { openURL } from '@/lib/links/openURL';
import { useNavigation } from '@/navigation/useNavigation';
import { useReloadOn } from '@/navigation/useReloadOn';
import { HELP_CENTER_CONNECTION_ISSUES_URL } from '@common/constants/urls';
import type { DisconnectedAccountFieldsFragment } from '@common/generated/graphql';
import { GET_ACCOUNT_CONNECTION } from '../documents';
import { getCopyTitle, getInAppCopy } from './copy';

interface Props {
  account: DisconnectedAccountFieldsFragment;
  /**
   * Comes from the opener, so the update runs with the opener's own hook and callbacks.
   */
  openDataProvider: () => Promise<unknown>;
  isLoading?: boolean;
}

/** What is behind a broken connection, at length. It goes once the connection works again. */
export function AccountConnectionStatusDetailsScreen({ account: given, openDataProvider, isLoading }: Props) {
  const { goBack } = useNavigation();
  const { data, refetch } = useQuery(GET_ACCOUNT_CONNECTION, { variables: { id: given.id } });
  useReloadOn(['accounts', 'institutions'], refetch);
  // Tracks an update started from this screen; `isLoading` is what the opener knew when it pushed
  // the screen.
  const [isOpening, open] = useLoading(openDataProvider);

  // Needs an answer first: while `data` is undefined the screen stays, or it would close on
  // opening. An answer without the account counts as repaired too.
  const isRepaired = !!data && !data.account?.connectionStatus;
  useEffect(() => {
    if (isRepaired) goBack();
  }, [isRepaired, goBack]);

  const { connectionStatus, institution } = given;
  // With `||` an empty address falls back to the general help page as well.
  const helpUrl = connectionStatus?.helpCenterUrl || HELP_CENTER_CONNECTION_ISSUES_URL;
  const isBusy = isLoading || isOpening;
  return (
    <Screen>
      <PageBody>
        <View className="items-center gap-sm py-xl">
          <Icon name="alert-triangle" size={40} color="content.danger" />
          <QelText role="heading" size="xl" weight="medium" className="text-center">
            {getCopyTitle(connectionStatus, given) || `${institution?.name ?? 'This account'} is disconnected`}
          </QelText>
        </View>
        <Markdown>{getInAppCopy(connectionStatus, given)}</Markdown>
      </PageBody>
      <PageFooter>
        <QelButton variant="primary" size="lg" isLoading={isBusy} disabled={isBusy} onPress={() => void open()}>
          Update now
        </QelButton>
        <QelButton size="lg" onPress={() => void openURL(helpUrl)}>
          Get help
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
