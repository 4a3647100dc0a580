/*
 * Draws a stack of cards, one for each account type summary, with a title that folds its accounts
 * away. The caller draws the accounts through `renderAccount`, so their shape is left open as a
 * type parameter. Each card keeps its own open state for as long as its key stays in the list.
 */
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { ExpandableView } from '@/components/kit/layout/ExpandableView';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';

interface AccountTypeSummary<Account> {
  isAsset: boolean;
  type: { name: string; display: string };
  accounts: Account[];
}

interface Props<Account> {
  accountTypeSummaries: readonly AccountTypeSummary<Account>[];
  /**
   * `showDivider` is false for a card's last account: three accounts get true, true, false. The
   * results go straight into a mapped array, so the element returned needs a `key` of its own.
   */
  renderAccount: (account: Account, showDivider: boolean) => ReactNode;
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  // Cards start open, and folding one leaves the others as they are.
  const [isOpen, setIsOpen] = useState(true);
  return (
    <View className="overflow-hidden rounded-lg border border-border-primary bg-background-primary shadow-sm">
      <QelPressable
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        className="min-h-11 flex-row items-center justify-between bg-background-secondary px-default active:bg-background-secondary-hover web:hover:bg-background-secondary-hover"
      >
        <QelText size="sm" weight="medium">
          {title}
        </QelText>
        <Icon name={isOpen ? 'chevron-up' : 'chevron-down'} size={16} color="content.secondary" />
      </QelPressable>
      <ExpandableView expanded={isOpen}>{children}</ExpandableView>
    </View>
  );
}

/** The accounts on one card for each of their types. A press on its title folds a card away. */
export function AccountTypeSections<Account>({ accountTypeSummaries, renderAccount }: Props<Account>) {
  return (
    <View className="gap-sm">
      {accountTypeSummaries.map(({ isAsset, type, accounts }) => (
        // "Other" can stand on both sides.
        <Section key={`${isAsset ? 'asset' : 'liability'}:${type.name}`} title={type.display}>
          {accounts.map((account, index) => renderAccount(account, index < accounts.length - 1))}
        </Section>
      ))}
    </View>
  );
}
