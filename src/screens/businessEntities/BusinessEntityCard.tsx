/*
 * Shows a business with its logo, name and structure, a button to edit it, and links to its
 * accounts and transactions. The counts decide which links appear, and both links pass on the same
 * filter for this business. Editing is left to the parent.
 */
import { View } from 'react-native';
import { QelAvatar } from '@/components/qel/QelAvatar';
import { QelAvatarGroup } from '@/components/qel/QelAvatarGroup';
import { QelButton } from '@/components/qel/QelButton';
import { QelEditIcon } from '@/components/qel/QelIcon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { pluralize } from '@/lib/privacy/formatNumbers';
import { useNavigation } from '@/navigation/useNavigation';
import { AccountsScreenRoute } from '@/screens/accounts/routes';
import { BusinessEntityLogo } from './shared/BusinessEntityLogo';
import { getBusinessEntityFilterOption } from './shared/businessEntityOptions';
import { BUSINESS_ENTITY_LOGO_SIZES, BUSINESS_ENTITY_STRUCTURE_SHORT_LABELS } from './shared/constants';
import { TransactionsScreenRoute } from '@/screens/transactions/routes';
import type { BusinessEntityFieldsFragment } from '@common/generated/graphql';

/**
 * Both sizes come from one preset, so the logo and its icon stay in proportion.
 */
const { logo, icon } = BUSINESS_ENTITY_LOGO_SIZES.medium;
/**
 * Limits the avatars, not the number in the text: a business with five accounts shows at most
 * three avatars beside a count of five.
 */
const MAX_LOGOS = 3;

/**
 * `onEdit` gets no argument, so the parent has to tie it to this business.
 */
interface Props {
  businessEntity: BusinessEntityFieldsFragment;
  onEdit: () => void;
}

/** A business with the ways to its accounts and transactions. */
export function BusinessEntityCard({ businessEntity, onEdit }: Props) {
  const { push } = useNavigation();
  // `accountsCount` and `accounts` play different parts. The count decides whether there is a link
  // and what it says, while the list only supplies avatars. With a count of 2 and an empty list,
  // the link appears without avatars.
  const { name, structure, accounts, accountsCount, transactionsCount } = businessEntity;
  // A list with this business alone. Both screens receive the same object, so their links can't
  // drift apart in what they filter.
  const initialFilters = { businessEntities: [getBusinessEntityFilterOption(businessEntity)] };

  // The counts are compared with 0 instead of being used as conditions themselves, since a bare 0
  // would be rendered, and React Native accepts no text outside a text component. The dot needs
  // both counts: three accounts and no transactions give one link and no dot, and two zeros leave
  // out the whole row. The edit button's label includes the name, so that a screen reader can tell
  // the cards apart. The avatars are hidden from it, as the link's text already says what it
  // opens.
  return (
    <View className="flex-row gap-sm border-b border-divider-primary p-default">
      <BusinessEntityLogo logoUrl={businessEntity.logoUrl} color={businessEntity.color} size={logo} iconSize={icon} />
      <View className="flex-1">
        <View className="flex-row gap-sm">
          <View className="flex-1 gap-3xs">
            <QelText weight="medium" numberOfLines={2}>
              {name}
            </QelText>
            {structure && (
              <QelText size="sm" color="secondary" numberOfLines={1}>
                {BUSINESS_ENTITY_STRUCTURE_SHORT_LABELS[structure]}
              </QelText>
            )}
          </View>
          <QelButton aria-label={`Edit ${name}`} size="xs" icon={<QelEditIcon />} onPress={onEdit}>
            Edit
          </QelButton>
        </View>
        {accountsCount + transactionsCount > 0 && (
          <View className="mt-2xs flex-row flex-wrap items-center gap-xs">
            {accountsCount > 0 && (
              <QelPressable
                role="link"
                useMinimumArea
                onPress={() => push(AccountsScreenRoute, { backButton: true, initialFilters })}
                className="flex-row items-center gap-2xs active:opacity-60"
              >
                {accounts.length > 0 && (
                  <QelAvatarGroup aria-hidden size="xs">
                    {accounts.slice(0, MAX_LOGOS).map((account) => (
                      <QelAvatar key={account.id} src={account.logoUrl} name={account.displayName} />
                    ))}
                  </QelAvatarGroup>
                )}
                <QelText size="sm" color="link">
                  {pluralize('account', accountsCount, { inclusive: true })}
                </QelText>
              </QelPressable>
            )}
            {accountsCount > 0 && transactionsCount > 0 && (
              <View className="size-1 rounded-full bg-content-secondary" />
            )}
            {transactionsCount > 0 && (
              <QelPressable
                role="link"
                useMinimumArea
                onPress={() => push(TransactionsScreenRoute, { backButton: true, initialFilters })}
                className="active:opacity-60"
              >
                <QelText size="sm" color="link">
                  {pluralize('transaction', transactionsCount, { inclusive: true })}
                </QelText>
              </QelPressable>
            )}
          </View>
        )}
      </View>
    </View>
  );
}
