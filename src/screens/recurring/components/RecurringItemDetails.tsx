/*
 * Lays out a merchant logo beside a name and an optional second line. The name is cut after one
 * line, while the subtitle may wrap and let the row grow.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { MerchantLogo } from '@/screens/merchants/shared/MerchantLogo';
import type { Maybe } from '@common/lib/guards';

interface Props {
  name: string;
  /**
   * Without a subtitle the second line isn't rendered at all, so the name centres against the
   * logo.
   */
  subtitle?: Maybe<string>;
  logoUrl?: Maybe<string>;
  logoSize?: number;
  /**
   * False greys the name only; the logo stays as it is.
   */
  isActive?: boolean;
}

/** The logo, and the name over a second line. */
export function RecurringItemDetails({ name, subtitle, logoUrl, logoSize = 40, isActive = true }: Props) {
  return (
    <View className="flex-1 flex-row items-center gap-xs">
      <MerchantLogo url={logoUrl} size={logoSize} />
      <View className="min-w-0 flex-1">
        <QelText weight="medium" color={isActive ? 'primary' : 'secondary'} numberOfLines={1}>
          {name}
        </QelText>
        {!!subtitle && (
          <QelText size="sm" color="secondary">
            {subtitle}
          </QelText>
        )}
      </View>
    </View>
  );
}
