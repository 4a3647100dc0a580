import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Text } from '@/components/kit/text/Text';
import { QelText } from '@/components/qel/QelText';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountLogo, type LogoAccount } from '@/screens/accounts/components/AccountLogo';
import { spacePx } from '@/theme/tokens';
import { HELP_CENTER_DEBT_PAYDOWN_ARTICLE_URL } from '@common/constants/urls';

const EXPLANATION =
  'Your planned budget contributions for the accounts below will be updated to match your current min/planned payments and savings calculator configuration, starting this month.';
const DOUBLE_COUNT_HINT =
  'Leave out a debt whose payment you already budget as an expense, such as a mortgage. It would count twice.';

interface Props {
  accounts: readonly (LogoAccount & { id: string; displayName: string })[];
  onConfirm: (accountIdsToInclude: string[], accountIdsToExclude: string[]) => void;
  onCancel?: () => void;
}

/** Asks for which accounts the plan's payments go into the budget. */
export function DebtPaydownSaveProjectionConfirmationModal({ accounts, onConfirm, onCancel }: Props) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  const [tickedIds, setTickedIds] = useState(() => accounts.map(({ id }) => id));

  const toggle = (id: string, isTicked: boolean) =>
    setTickedIds((ids) => (isTicked ? [...ids, id] : ids.filter((ticked) => ticked !== id)));

  function cancel() {
    onCancel?.();
    dismissModal();
  }

  function save() {
    onConfirm(
      tickedIds,
      accounts.flatMap(({ id }) => (tickedIds.includes(id) ? [] : id)),
    );
    dismissModal();
  }

  return (
    <SlideOverModal
      title="Apply pay down plan to budget"
      headerLeft={<NavButton small title="Cancel" color="content.secondary" onPress={cancel} />}
      headerRight={<NavButton small title="Save" color="content.link" onPress={save} />}
    >
      <ScrollView
        className="shrink"
        contentContainerClassName="gap-default p-xl"
        contentContainerStyle={{ paddingBottom: bottom + spacePx.xl }}
      >
        <Text size="small">
          {EXPLANATION}{' '}
          <ExternalLinkText size="small" link={HELP_CENTER_DEBT_PAYDOWN_ARTICLE_URL}>
            Learn more
          </ExternalLinkText>
        </Text>
        <Text size="small">{DOUBLE_COUNT_HINT}</Text>
        {accounts.map((account) => (
          <CheckboxWithLabel
            key={account.id}
            value={tickedIds.includes(account.id)}
            onChange={(isTicked) => toggle(account.id, isTicked)}
            text={
              <View className="ml-sm shrink flex-row items-center gap-sm">
                <AccountLogo account={account} size={24} />
                <QelText numberOfLines={1} className="shrink">
                  {account.displayName}
                </QelText>
              </View>
            }
          />
        ))}
      </ScrollView>
    </SlideOverModal>
  );
}
