/*
 * Shows one account with its balance and its business, and opens a single choice when pressed. The
 * row holds no choice of its own: the picked value goes to `onChange` under the account's field
 * name, and comes back as `currentBusinessEntityId`. The household takes part as an option like
 * the businesses, with a value of its own in place of an id.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { useShowSingleChoice } from '@/components/forms/listSelect/useShowSingleChoice';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { BorderedAccountLogo } from '@/screens/accounts/shared/BorderedAccountLogo';
import { BusinessEntityIcon } from '../shared/BusinessEntityIcon';
import { buildBusinessEntityOptions } from '../shared/businessEntityOptions';
import { cn } from '@/theme/classNames';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { getBusinessField, type BusinessAccount, type BusinessChoice } from './useAccountBusinessEntityEditing';

/**
 * The chooser wants a `title` and an icon, while the shared options carry a `label`, so both are
 * added here. It runs on a press, not on each render of the row.
 */
const getOptions = (businessEntities: readonly BusinessChoice[]) =>
  buildBusinessEntityOptions(businessEntities, { noneOptionLabel: BUSINESS_ENTITY_HOUSEHOLD_LABEL }).map((option) => ({
    ...option,
    title: option.label,
    icon: <BusinessEntityIcon {...option} iconSize={14} />,
  }));

interface Props {
  account: BusinessAccount;
  /**
   * Should be the same array between renders, as `memo` compares props by identity and a new array
   * would redraw the row.
   */
  businessEntities: readonly BusinessChoice[];
  /** A business's id, or `BUSINESS_ENTITY_NONE_VALUE`. */
  currentBusinessEntityId?: string;
  showDivider: boolean;
  /** Given the name of the account's business among the values, and the chosen business. */
  onChange: (field: string, value: string) => void;
}

/** An account with its business. A press opens the choice of another. */
export const AccountBusinessEntityListItem = memo(function AccountBusinessEntityListItem(props: Props) {
  const { account, businessEntities, currentBusinessEntityId = BUSINESS_ENTITY_NONE_VALUE } = props;
  // The field name is built here, so the list can pass one `onChange` to all rows. A closure for
  // each row would be new on every render and defeat `memo`.
  const showSingleChoice = useShowSingleChoice<ReturnType<typeof getOptions>[number]>(({ value }) =>
    props.onChange(getBusinessField(account.id), value),
  );
  // Finds nothing for the household, and nothing for an id that isn't in the list. Both are drawn
  // as the household, in the name as well as in the icon.
  const business = businessEntities.find(({ id }) => id === currentBusinessEntityId);
  const name = business?.name ?? BUSINESS_ENTITY_HOUSEHOLD_LABEL;

  return (
    <QelPressable
      aria-label={`${account.displayName}: ${name}`}
      onPress={() =>
        showSingleChoice({
          title: account.displayName,
          options: getOptions(businessEntities),
          value: currentBusinessEntityId,
          modal: true,
        })
      }
      className={cn(
        'min-h-15 flex-row items-center gap-sm px-default py-xs active:bg-background-primary-hover web:hover:bg-background-primary-hover',
        props.showDivider && 'border-b border-divider-primary',
      )}
    >
      <BorderedAccountLogo account={account} iconColor="content.primary" />
      <View className="flex-1 gap-3xs">
        <QelText numberOfLines={2}>{account.displayName}</QelText>
        <QelText size="xs" color="secondary" className="tabular-nums">
          {formatCurrency(account.displayBalance)}
        </QelText>
      </View>
      <View className="max-w-[45%] flex-row items-center gap-xs">
        <BusinessEntityIcon
          value={business?.id ?? BUSINESS_ENTITY_NONE_VALUE}
          logoUrl={business?.logoUrl}
          color={business?.color}
          size={20}
          borderRadius={5}
        />
        <QelText size="sm" color={business ? 'primary' : 'secondary'} numberOfLines={2} className="shrink">
          {name}
        </QelText>
        <Icon name="chevron-down" size={14} color="content.secondary" />
      </View>
    </QelPressable>
  );
});
