/*
 * Breaks the net worth down into assets and liabilities. The account groups come from a shared
 * hook in two sections; each one that isn't empty gets a card with its total, a proportional bar
 * and a row per group. The total at the top is computed from the same groups, so it agrees with
 * the cards below it. Before there is data, the screen shows a spinner or, after a failure, an
 * error that can be retried.
 */
import { ScrollView, View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { useScreenRetry } from '@/lib/hooks/useScreenRetry';
import { useBottomInset } from '@/navigation/useBottomInset';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { formatPercentNoDecimals } from '@/lib/privacy/formatNumbers';
import { spacePx } from '@/theme/tokens';
import { useTheme } from '@/theme/useTheme';
import type { AccountFilters } from '@common/generated/graphql';
import { sumCurrencyAmounts } from '@common/lib/money';
import { getAccountColor } from '../shared/accountLook';
import { useAccountGroups, type AccountGroupOverview } from '../shared/useAccountGroups';

/**
 * Adds up the groups' amounts with the shared money helper, for the two cards as well as for the
 * total at the top.
 */
const sumGroups = (groups: readonly AccountGroupOverview[]) => sumCurrencyAmounts(groups.map(({ amount }) => amount));

/**
 * One card of the breakdown. The bar grows each part by its amount from a basis of zero, so 300
 * and 100 share the width about three to one, while a minimum width keeps a tiny group visible.
 * Groups at or below zero are left out of the bar, where they have no share to draw, but keep
 * their row and count towards the total. Titles serve as keys and must differ within a side.
 */
function Side({ title, groups }: { title: string; groups: readonly AccountGroupOverview[] }) {
  const theme = useTheme();
  // Used for a group's part of the bar and for the dot in its row, which is how the two are
  // matched by eye.
  const fillOf = ({ type }: AccountGroupOverview) => ({ backgroundColor: getAccountColor(type, theme) });

  return (
    <View className="gap-default rounded-lg bg-background-primary p-default shadow-sm">
      <View className="flex-row items-center justify-between">
        <QelText role="heading" aria-level={2} weight="medium">
          {title}
        </QelText>
        <QelText weight="medium" className="tabular-nums">
          {formatCurrency(sumGroups(groups))}
        </QelText>
      </View>
      <View aria-hidden className="h-3 flex-row gap-3xs overflow-hidden rounded-xs">
        {groups
          .filter(({ amount }) => amount > 0)
          .map((group) => (
            <View key={group.title} className="min-w-0.5 basis-0" style={[fillOf(group), { flexGrow: group.amount }]} />
          ))}
      </View>
      {groups.map((group) => (
        <View key={group.title} accessible className="flex-row items-center gap-sm">
          <View className="size-2.5 rounded-full" style={fillOf(group)} />
          <QelText size="sm" numberOfLines={1} className="flex-1">
            {group.title}
          </QelText>
          <QelText size="sm" color="secondary" className="tabular-nums">
            {formatPercentNoDecimals(group.percentage)}
          </QelText>
          <QelText size="sm" className="min-w-24 text-right tabular-nums">
            {formatCurrency(group.amount)}
          </QelText>
        </View>
      ))}
    </View>
  );
}

/** What the net worth is made of. `filters` are those of the list that opened it, so that both show the same sums. */
export function NetWorthBreakdownModal({ filters }: { filters?: AccountFilters }) {
  const { accountGroups, isDataAvailable, error, refetch } = useAccountGroups({ filters });
  // An error counts only while there is no data: a failed refetch leaves the figures on screen
  // instead of replacing them.
  const { screenError } = useScreenRetry({ error: !isDataAvailable && error, retryFn: refetch });
  const bottom = useBottomInset();
  // Taken by position, assets first. This runs before isDataAvailable is looked at, so the hook
  // has to return both sections even while it is loading.
  const [{ sections: assets }, { sections: liabilities }] = accountGroups;

  return (
    <Screen screenError={screenError}>
      {isDataAvailable ? (
        <ScrollView
          tabIndex={0}
          contentContainerClassName="w-full max-w-form gap-default self-center px-gutter pt-gutter"
          contentContainerStyle={{ paddingBottom: spacePx.gutter + bottom }}
        >
          <View accessible className="items-center gap-3xs py-default">
            <QelText size="sm" color="secondary">
              Net worth
            </QelText>
            <QelText size="2xl" weight="medium" className="tabular-nums">
              {formatCurrency(sumGroups(assets) - sumGroups(liabilities))}
            </QelText>
          </View>
          {assets.length > 0 && <Side title="Assets" groups={assets} />}
          {liabilities.length > 0 && <Side title="Liabilities" groups={liabilities} />}
        </ScrollView>
      ) : (
        <View className="flex-1 items-center justify-center">
          <QelSpinner />
        </View>
      )}
    </Screen>
  );
}
