/*
 * Draws an account's row inside a long-press menu, with a second press target laid over it when a
 * credit limit is still to be set. `AccountListItemNew` first settles whether the account has a
 * connection status and which credit state it is in. These two answers choose the small parts of
 * the second line: `Disconnected` or `Kind`, then `Owner`, then the meter. The parts return
 * fragments, so the line that holds them spaces their pieces with its own gap.
 */
import { memo } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { ContextMenu, toScreenReaderActions } from '@/components/kit/overlays/ContextMenu';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { useIsFeatureFlagOn } from '@/lib/flags/useFeatureFlag';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { useNavigation } from '@/navigation/useNavigation';
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { BUSINESS_ENTITY_LOGO_SIZES } from '@/screens/businessEntities/shared/constants';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { InstitutionStatus } from '@/screens/institutions/institutionStatus';
import { getStatusLabel } from '@/screens/institutions/credentials';
import { InstitutionStatusIndicator } from '@/screens/institutions/InstitutionStatusIndicator';
import { cn } from '@/theme/classNames';
import type { AccountFieldsFragment } from '@common/generated/graphql';
import { isAccountHidden } from './accountFlags';
import { BorderedAccountLogo } from './BorderedAccountLogo';
import { CreditUtilizationMeter } from './CreditUtilizationMeter';
import { NotInNetWorthMark } from './NotInNetWorthMark';
import { getCreditUtilizationPercent, CREDIT_LIMIT_FLAG, getCreditUtilizationState } from './creditUtilization';
import { EditAccountScreenRoute } from '../routes';
import { useAccountContextOptions } from './useAccountContextOptions';

type AccountProps = { account: AccountFieldsFragment };

const Divider = () => <View className="h-3 w-px bg-border-primary" />;

/**
 * The divider sits under the same condition as the logo, so no stray line is left when businesses
 * are off or the account belongs to none.
 */
function Kind({ account }: AccountProps) {
  const hasBusinesses = useAreBusinessesOn();
  const { businessEntity } = account;
  return (
    <>
      <QelText size="xs" color="secondary" numberOfLines={1} className="shrink">
        {account.subtype.display}
      </QelText>
      {hasBusinesses && businessEntity && (
        <>
          <Divider />
          <BusinessEntityLogo
            logoUrl={businessEntity.logoUrl}
            color={businessEntity.color}
            size={BUSINESS_ENTITY_LOGO_SIZES.small.logo}
            iconSize={BUSINESS_ENTITY_LOGO_SIZES.small.icon}
          />
        </>
      )}
    </>
  );
}

/**
 * Takes the place of `Kind`, so an account with a connection status shows neither its subtype nor
 * its business. The text may shrink to one cut-off line, which leaves room for the owner's avatar
 * after it.
 */
function Disconnected({ account }: AccountProps) {
  return (
    <>
      <Icon name="alert-triangle" size={12} color="content.danger" />
      <QelText size="xs" color="danger" numberOfLines={1} className="shrink">
        {getStatusLabel(account.connectionStatus)}
      </QelText>
    </>
  );
}

/**
 * The divider belongs to this part and goes away with the avatar when the preference is off. An
 * account without `ownedByUser` still gets the avatar, which is then handed undefined for id, name
 * and picture.
 */
function Owner({ account: { ownedByUser } }: AccountProps) {
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  if (!hasOwners) return null;
  return (
    <>
      <Divider />
      <OwnershipAvatar
        userId={ownedByUser?.id}
        userName={ownedByUser?.displayName}
        userProfilePictureUrl={ownedByUser?.profilePictureUrl}
        avatarSize={16}
        showLabel={false}
      />
    </>
  );
}

/**
 * Must be rendered after the row's pressable and beside it, so that it lies on top and takes its
 * own presses. It is placed absolutely in the room that `pb-7` keeps at the bottom of the row.
 * Both offsets are fixed, so a change to the row's padding or to the logo's size has to be matched
 * here.
 */
function SetLimitLink({ account }: AccountProps) {
  const { showModal } = useNavigation();
  return (
    <QelPressable
      onPress={() => showModal(EditAccountScreenRoute, { accountId: account.id })}
      className="absolute bottom-2xs left-15 py-2xs active:opacity-60"
    >
      <QelText size="xs" weight="medium" color="link">
        Set credit limit
      </QelText>
    </QelPressable>
  );
}

type Props = AccountProps & {
  /**
   * Gets the account's id, so a list can hand one stable function to all its rows. A new function
   * on each render would make `memo` draw the row again every time.
   */
  onPress?: (accountId: string) => void;
  style?: StyleProp<ViewStyle>;
};

/** A row of the Accounts tab. A long press opens the account's menu. */
export const AccountListItemNew = memo(function AccountListItemNew({ account, onPress, style }: Props) {
  // One list serves twice: the menu shows it on a long press, and `toScreenReaderActions` turns it
  // into props for the pressable, so the same actions can be reached without that gesture.
  const [actions] = useAccountContextOptions(account);
  const creditLimitEnabled = useIsFeatureFlagOn(CREDIT_LIMIT_FLAG, 'on');
  const isDisconnected = !!account.connectionStatus;
  // A disconnected account skips the credit check and so shows neither meter nor link. Otherwise
  // the flag is spread in after the account's fields, so it wins over a field of the same name.
  // The row acts on two results, 'show-utilization' and 'set-limit'; any other draws nothing about
  // credit.
  const creditState = isDisconnected ? 'hidden' : getCreditUtilizationState({ ...account, creditLimitEnabled });
  // Decides both the extra bottom padding and the link, which have to come and go together:
  // without the padding the link would lie over the row's own text.
  const asksForLimit = creditState === 'set-limit';

  return (
    <ContextMenu shouldOpenOnLongPress title={account.displayName} actions={actions} style={style}>
      <View>
        <QelPressable
          onPress={onPress && (() => onPress(account.id))}
          {...toScreenReaderActions(actions)}
          className={cn(
            'min-h-16 flex-row items-center gap-sm border-t border-divider-primary px-default py-sm',
            isAccountHidden(account)
              ? 'bg-background-secondary active:bg-background-secondary-hover web:hover:bg-background-secondary-hover'
              : 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
            // A button may not hold another, so the link lies over room that the row keeps free.
            asksForLimit && 'pb-7',
          )}
        >
          <BorderedAccountLogo account={account} iconColor="content.primary" />
          <View className="flex-1 gap-3xs">
            <QelText numberOfLines={1}>{account.displayName}</QelText>
            <View className="flex-row items-center gap-1.5">
              {isDisconnected ? <Disconnected account={account} /> : <Kind account={account} />}
              <Owner account={account} />
              {creditState === 'show-utilization' && (
                <CreditUtilizationMeter size="sm" className="w-10" percent={getCreditUtilizationPercent(account)} />
              )}
            </View>
          </View>
          {(!account.includeInNetWorth || account.mayBeClosedSince) && <NotInNetWorthMark />}
          <View className="items-end gap-3xs">
            <QelText className="tabular-nums">{formatCurrency(account.displayBalance)}</QelText>
            {account.syncDisabled ? (
              <InstitutionStatusIndicator status={InstitutionStatus.SyncDisabled} />
            ) : (
              <RelativeDateLabel
                date={account.displayLastUpdatedAt}
                size="xsmall"
                color={isDisconnected ? 'content.danger' : 'content.secondary'}
              />
            )}
          </View>
        </QelPressable>
        {asksForLimit && <SetLimitLink account={account} />}
      </View>
    </ContextMenu>
  );
});
