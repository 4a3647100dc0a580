/*
 * Wraps `AccountLogo` in a circle of fixed size. It asks the same `getAccountPicture` as the logo
 * inside, so the disc appears exactly when the icon does.
 */
import { memo } from 'react';
import { View } from 'react-native';
import { cn } from '@/theme/classNames';
import { AccountLogo, getAccountPicture, type AccountLogoProps } from './AccountLogo';

type Props = Pick<AccountLogoProps, 'account' | 'size' | 'iconColor' | 'style'> & {
  iconSize?: number;
  className?: string;
};

const OPAQUE = { opacity: 1 };

/** A logo that always fills a circle: an account without a picture gets its icon on a disc. */
export const BorderedAccountLogo = memo(function BorderedAccountLogo(props: Props) {
  // A size of 32 gives an `iconSize` of 19, rounded from 19.2.
  const { account, size = 32, iconSize = Math.round(size * 0.6), iconColor, className, style } = props;
  const hasPicture = !!getAccountPicture(account);
  return (
    <View
      className={cn(
        'items-center justify-center overflow-hidden rounded-full',
        !hasPicture && 'border border-avatar-border bg-background-secondary',
        className,
      )}
      style={[{ width: size, height: size }, style]}
    >
      <AccountLogo account={account} size={hasPicture ? size : iconSize} iconColor={iconColor} manualStyle={OPAQUE} />
    </View>
  );
});
