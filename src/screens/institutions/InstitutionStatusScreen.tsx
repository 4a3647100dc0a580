/*
 * Lays out a full-screen message about an institution, with a graphic and text that scroll and
 * buttons that stay below them. It keeps no state: the caller supplies the words, says when it is
 * loading and handles each press.
 */
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Markdown } from '@/components/kit/text/Markdown';
import { Text } from '@/components/kit/text/Text';
import { QelButton } from '@/components/qel/QelButton';
import type { Maybe } from '@common/lib/guards';
import { InstitutionSyncGraphic } from './components/InstitutionSyncGraphic';
import type { LogoValue } from './InstitutionLogo';

interface Props {
  institutionLogo: Maybe<LogoValue>;
  title: string;
  /** Markdown. */
  message: string;
  /**
   * Disables the main button while it shows progress, so a second press can't start the action
   * twice. The button below it stays usable.
   */
  loading?: boolean;
  ctaLabel: string;
  /**
   * Belongs to the main button, which is shown whether or not new connections are disabled.
   */
  onPressCTA: () => void;
  onPressOtherOptions: () => void;
  onPressAddManualAccount: () => void;
  /**
   * Swaps the second button: "Add manual account" if true, "Other options" if false or absent.
   * Only one of the two handlers can be reached at a time, yet both are required.
   */
  newConnectionsDisabled?: boolean;
}

/** What to know of an institution before it is linked. */
export function InstitutionStatusScreen({
  institutionLogo,
  title,
  message,
  loading,
  ctaLabel,
  onPressCTA,
  onPressOtherOptions,
  onPressAddManualAccount,
  newConnectionsDisabled,
}: Props) {
  return (
    <Screen safeArea>
      <ScrollView contentContainerClassName="grow justify-center py-xl">
        <View className="w-full max-w-prompt items-center gap-xl self-center">
          <InstitutionSyncGraphic institutionLogo={institutionLogo} />
          <View className="gap-default self-stretch px-12.5">
            <Text role="heading" size="large" fontStyle="medium" style={{ textAlign: 'center' }}>
              {title}
            </Text>
            <Markdown textAlign="center">{message}</Markdown>
          </View>
        </View>
      </ScrollView>
      <View className="w-full max-w-prompt gap-default self-center px-xl pb-xl">
        <QelButton variant="primary" size="md" isLoading={loading} disabled={loading} onPress={onPressCTA}>
          {ctaLabel}
        </QelButton>
        {newConnectionsDisabled ? (
          <QelButton size="md" onPress={onPressAddManualAccount}>
            Add manual account
          </QelButton>
        ) : (
          <QelButton size="md" onPress={onPressOtherOptions}>
            Other options
          </QelButton>
        )}
      </View>
    </Screen>
  );
}
