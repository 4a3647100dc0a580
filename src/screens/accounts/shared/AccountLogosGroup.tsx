/*
 * Lays the first few logos side by side with negative margins and ends with a "+n" disc for the
 * rest. `place` sets overlap and stacking for the logos and the disc alike, so the disc sits in
 * the row as one more logo.
 */
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import type { LogoAccount } from './AccountLogo';
import { BorderedAccountLogo } from './BorderedAccountLogo';

interface Props {
  accounts: readonly (LogoAccount & { id: string })[];
  size?: number;
  maxDisplayCount?: number;
  /** In points. */
  overlap?: number;
  /** "to-left" lays each logo over the one after it. */
  overlapOrder?: 'to-left' | 'to-right';
}

/** The logos of several accounts in one overlapping row, and how many more there are. */
export function AccountLogosGroup({
  accounts,
  size = 24,
  maxDisplayCount = 3,
  overlap = 4,
  overlapOrder = 'to-left',
}: Props) {
  // Zero or less when all accounts fit, and then there is no disc. Five accounts with the default
  // of 3 give three logos and "+2".
  const hiddenCount = accounts.length - maxDisplayCount;
  // With 'to-left' the second and third logo get -1 and -2, so earlier ones lie higher. `isolate`
  // keeps these negative values within the row.
  const place = (index: number) => ({
    marginLeft: index > 0 ? -overlap : 0,
    zIndex: overlapOrder === 'to-left' ? -index : undefined,
  });

  return (
    <View className="isolate flex-row items-center">
      {accounts.slice(0, maxDisplayCount).map((account, index) => (
        <BorderedAccountLogo key={account.id} account={account} size={size} style={place(index)} />
      ))}
      {hiddenCount > 0 && (
        <View
          className="items-center justify-center rounded-full border border-background-primary bg-content-secondary px-3xs"
          style={[{ minWidth: size, height: size }, place(maxDisplayCount)]}
        >
          <QelText size="2xs" weight="medium" className="text-background-primary">
            +{hiddenCount}
          </QelText>
        </View>
      )}
    </View>
  );
}
