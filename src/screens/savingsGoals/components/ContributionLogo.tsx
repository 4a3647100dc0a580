import { View } from 'react-native';
import { Icon, quorvanIconExists } from '@/components/kit/media/Icon';
import { AccountLogo } from '@/screens/accounts/shared/AccountLogo';

interface Props {
  accountIcon?: string | null;
  accountLogoUrl?: string | null;
}

/** The logo of an account of which a plan knows little more than the name. */
export function ContributionLogo({ accountIcon, accountLogoUrl }: Props) {
  if (accountLogoUrl) return <AccountLogo account={{ logoUrl: accountLogoUrl }} size={24} />;
  const icon = accountIcon && quorvanIconExists(accountIcon) ? accountIcon : 'dollar-sign';
  return (
    <View className="size-6 items-center justify-center">
      <Icon name={icon} size={20} color="content.secondary" />
    </View>
  );
}
