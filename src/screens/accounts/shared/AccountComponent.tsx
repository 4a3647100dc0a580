/*
 * Draws one account as a single row: logo, name, warning marks, sync state, date and balance. The
 * row keeps no state, so what it shows follows from the `account` fragment and the display props.
 * The marks are decided separately: an account with syncing off that is also left out of net worth
 * shows both of those marks, while the red triangle is kept for accounts whose sync is not
 * disabled.
 */
import { View, type StyleProp, type ViewStyle } from 'react-native';
import type { AccountComponentFieldsFragment } from '@common/generated/graphql';
import { Icon } from '@/components/kit/media/Icon';
import { RelativeDateLabel } from '@/components/kit/text/RelativeDateLabel';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrency } from '@/lib/privacy/formatCurrency';
import { isSyncDisabledWithReason, SyncDisabledReason } from '@/screens/institutions/credentials';
import { InstitutionStatus } from '@/screens/institutions/institutionStatus';
import { InstitutionStatusIndicator } from '@/screens/institutions/InstitutionStatusIndicator';
import { cn } from '@/theme/classNames';
import { AccountLogo } from './AccountLogo';
import { NotInNetWorthMark } from './NotInNetWorthMark';

interface Props {
  account: AccountComponentFieldsFragment;
  onPress?: () => void;
  showDivider?: boolean;
  showLastUpdatedAt?: boolean;
  /** Greys the row, for a hidden account. */
  hiddenStyle?: boolean;
  style?: StyleProp<ViewStyle>;
}

/**
 * A disabled sync wins here: with `syncDisabled` true the result is false even if the credential
 * asks for an update, so the row shows the sync indicator without a triangle beside it. An account
 * without a credential passes the first test as "no update required" and leaves the answer to the
 * second.
 */
const needsUpdate = ({ syncDisabled, credential }: AccountComponentFieldsFragment) =>
  !syncDisabled &&
  (!!credential?.updateRequired || isSyncDisabledWithReason(credential, SyncDisabledReason.InactiveUser));

/** An account in one line, for lists outside the Accounts tab. */
export function AccountComponent(props: Props) {
  const { account, onPress, showDivider = true, showLastUpdatedAt = true, hiddenStyle, style } = props;
  // Without `onPress` the row is a plain `View` and gets no hover or pressed colours. The spread
  // below then leaves the prop out altogether, as `View` has none of that name.
  const Row = onPress ? QelPressable : View;
  return (
    <Row
      {...(onPress && { onPress })}
      style={style}
      className={cn(
        'min-h-15 flex-row items-center gap-sm px-default py-xs',
        hiddenStyle ? 'bg-background-secondary' : 'bg-background-primary',
        showDivider && 'border-t border-divider-primary',
        onPress && 'active:bg-background-primary-hover web:hover:bg-background-primary-hover',
      )}
    >
      <AccountLogo account={account} size={22} />
      <QelText numberOfLines={1} className="flex-1">
        {account.displayName}
      </QelText>
      {needsUpdate(account) && (
        <View accessible role="img" aria-label="Update required">
          <Icon name="alert-triangle" size={16} color="content.danger" />
        </View>
      )}
      {!account.includeInNetWorth && <NotInNetWorthMark />}
      <View className="items-end">
        <View className="flex-row items-center gap-xs">
          {account.syncDisabled && <InstitutionStatusIndicator status={InstitutionStatus.SyncDisabled} />}
          {showLastUpdatedAt && (
            <RelativeDateLabel date={account.displayLastUpdatedAt} size="xsmall" color="content.secondary" />
          )}
        </View>
        <QelText className="tabular-nums">{formatCurrency(account.displayBalance)}</QelText>
      </View>
    </Row>
  );
}
