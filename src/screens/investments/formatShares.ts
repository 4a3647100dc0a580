import { formatNumberOptionalDecimals } from '@common/lib/numbers';
import { pluralize, type PluralizeOptions } from '@common/lib/pluralize';
import { maskShareCount } from '@/lib/privacy/maskLabels';

// Eight decimals are the most that can be typed; tiny quantities would otherwise read "1e-8".
const formatQuantity = (quantity: number) => formatNumberOptionalDecimals(quantity, 8);

/** "12.5 shares", masked in privacy mode. */
export const formatShares = (quantity: number, format: PluralizeOptions['format'] = formatQuantity) =>
  maskShareCount(pluralize('share', quantity, { inclusive: true, format }));
