/*
 * Shows a sheet with one checkbox per account, all ticked at first, and hands the choice on when
 * it is saved. The ticked ids are the sole state, and the excluded ids are worked out from them at
 * the moment of saving. Nothing is written to the budget here: onConfirm receives both lists.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { CheckboxWithLabel } from '@/components/forms/CheckboxWithLabel';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { ConfirmSheet } from '@/components/kit/overlays/ConfirmSheet';
import { ExternalLinkText } from '@/components/kit/text/ExternalLinkText';
import { Text } from '@/components/kit/text/Text';
import { QelText } from '@/components/qel/QelText';
import { AccountLogo, type LogoAccount } from '@/screens/accounts/shared/AccountLogo';
import { spacePx } from '@/theme/tokens';
import { HELP_CENTER_DEBT_PAYDOWN_ARTICLE_URL } from '@common/constants/urls';

const EXPLANATION =
  'Your planned budget contributions for the accounts below will be updated to match your current min/planned payments and savings calculator configuration, starting this month.';
const DOUBLE_COUNT_HINT = 'Leave out a debt that you budget as an expense, such as a mortgage. It would count twice.';

interface Props {
  accounts: readonly (LogoAccount & { id: string; displayName: string })[];
  /**
   * Together the two lists cover the accounts. The first is in the order of ticking, the second in
   * the order of the accounts. Of a, b and c, with a unticked and then ticked again, the first is
   * b, c, a and the second is empty.
   */
  onConfirm: (accountIdsToInclude: string[], accountIdsToExclude: string[]) => void;
}

/** Asks for which accounts the plan's payments go into the budget. */
export function DebtPaydownSaveProjectionConfirmationModal({ accounts, onConfirm }: Props) {
  // The inset goes into the padding of the scrolled content, so the last row can be scrolled clear
  // of the screen's bottom edge.
  const { bottom } = useSafeAreaInsets();
  // The initialiser runs on mount alone, so an account that joins the prop later begins unticked
  // and counts as excluded.
  const [tickedIds, setTickedIds] = useState(() => accounts.map(({ id }) => id));

  // Works from the latest ids and not from those of the render, so two quick toggles both hold.
  const toggle = (id: string, isTicked: boolean) =>
    setTickedIds((ids) => (isTicked ? [...ids, id] : ids.filter((ticked) => ticked !== id)));

  const save = () =>
    onConfirm(
      tickedIds,
      accounts.flatMap(({ id }) => (tickedIds.includes(id) ? [] : id)),
    );

  return (
    <ConfirmSheet title="Apply pay down plan to budget" action="Save" onConfirm={save}>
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
    </ConfirmSheet>
  );
}
