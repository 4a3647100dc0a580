/*
 * Sorts the household's debts into one card per kind, with included debts as rows and excluded
 * ones in a drawer. Each card gets its own accounts but the projections of the whole plan, from
 * which it takes the chart colours and the paid-in-full marks. A skeleton of similar shape stands
 * in until the accounts are due.
 */
import { useMemo } from 'react';
import { View } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { QelSkeleton } from '@/components/qel/QelSkeleton';
import { cn } from '@/theme/classNames';
import { useTheme } from '@/theme/useTheme';
import type { Maybe } from '@common/lib/guards';
import { pluralize } from '@common/lib/pluralize';
import {
  assignChartColorsToDebtAccountProjections,
  sortDebtAccountProjectionsByMaxPrincipal,
} from '../charts/projections';
import type { DebtAccount, DebtAccountProjection } from '../documents';
import { DebtAccountListItem } from './DebtAccountListItem';
import { useDebtAccountGroups, useDebtAccountSubGroups } from './debtAccountGroups';
import { ShowHideToggleDrawer } from './ShowHideToggleDrawer';

interface ListProps {
  accounts: readonly DebtAccount[];
  /**
   * Covers all the kinds at once, and may be null or undefined while there is no plan; rows then
   * have no colour and no mark.
   */
  debtAccountProjections: Maybe<readonly DebtAccountProjection[]>;
}

/** The debts of one kind. Those that are left out of the plan wait in a drawer. */
function DebtAccountGroupList({ groupName, accounts, debtAccountProjections }: ListProps & { groupName: string }) {
  const theme = useTheme();
  const [included, excluded] = useDebtAccountSubGroups(accounts);
  // Colours are dealt over the whole plan, sorted by highest principal, and not over this group's
  // debts. Each card thus arrives at the same map, and a second card doesn't start again from the
  // first colour. Passing just the group's projections would break that.
  const colors = useMemo(
    () =>
      assignChartColorsToDebtAccountProjections(
        sortDebtAccountProjectionsByMaxPrincipal(debtAccountProjections ?? []),
        theme,
      ),
    [debtAccountProjections, theme],
  );
  // Projections and accounts are matched by account id. Without projections the answer is false.
  const isPaidInFull = ({ id }: DebtAccount) =>
    !!debtAccountProjections?.some((debt) => debt.isPaidInFull && debt.account?.id === id);
  // The count is part of the text: one debt gives "1 excluded account", and the drawer puts "Show"
  // or "Hide" before it.
  const excludedCount = pluralize('excluded account', excluded.length, { inclusive: true });

  // The last line is reckoned among the included rows, as the drawer draws its own top border.
  // With no included rows the closed drawer goes without that border, since there is no row above
  // to part it from.
  return (
    <Card title={groupName} largeTitleStyle>
      {included.map((account, index) => (
        <DebtAccountListItem
          key={account.id}
          account={account}
          accountColor={colors[account.id]}
          isPaidInFull={isPaidInFull(account)}
          isLastItemInGroup={index === included.length - 1}
        />
      ))}
      {excluded.length > 0 && (
        <ShowHideToggleDrawer
          showText={`Show ${excludedCount}`}
          hideText={`Hide ${excludedCount}`}
          showTopBorderWhenCollapsed={included.length > 0}
        >
          {excluded.map((account) => (
            <DebtAccountListItem key={account.id} account={account} />
          ))}
        </ShowHideToggleDrawer>
      )}
    </Card>
  );
}

/** Every debt of the household, by its kind. */
export function DebtAccountsList({ accounts, debtAccountProjections }: ListProps) {
  // Returns a bare array with no view around it, so the cards are direct children of the page's
  // column and take its gap.
  return useDebtAccountGroups(accounts).map(({ type, displayName, accounts: members }) => (
    <DebtAccountGroupList
      key={type}
      groupName={displayName}
      accounts={members}
      debtAccountProjections={debtAccountProjections}
    />
  ));
}

/**
 * One entry for each placeholder row, with widths in the order name, details, amount, date. The
 * first row has a name 140 wide and a date 60 wide; the rows differ so that they look like text.
 */
const SKELETON_WIDTHS = [
  [140, 100, 80, 60],
  [160, 90, 70, 50],
  [130, 110, 90, 70],
];

/**
 * Uses the padding, gap and dividing line of DebtAccountListItem, so the page shifts little when
 * real rows replace it. Change the two together.
 */
const DebtAccountItemSkeleton = ({ widths, isLast }: { widths: readonly number[]; isLast: boolean }) => {
  const [name, details, amount, date] = widths;
  return (
    <View className={cn('flex-row items-center gap-sm px-default py-sm', !isLast && 'border-b border-divider-primary')}>
      <QelSkeleton.Circle className="size-8" />
      <View className="flex-1 gap-2xs">
        <QelSkeleton className="h-4 rounded-sm" style={{ width: name }} />
        <QelSkeleton className="h-3.5 rounded-sm" style={{ width: details }} />
      </View>
      <View className="items-end gap-2xs">
        <QelSkeleton className="h-4 rounded-sm" style={{ width: amount }} />
        <QelSkeleton className="h-3.5 rounded-sm" style={{ width: date }} />
      </View>
    </View>
  );
};

/** Holds the lists' room while they load. */
export const DebtAccountsListSkeleton = () => (
  <Card>
    <View role="progressbar" aria-label="Loading">
      <View className="border-b border-divider-primary p-default">
        <QelSkeleton className="h-4 w-30 rounded-sm" />
      </View>
      {SKELETON_WIDTHS.map((widths, index) => (
        <DebtAccountItemSkeleton key={index} widths={widths} isLast={index === SKELETON_WIDTHS.length - 1} />
      ))}
    </View>
  </Card>
);
