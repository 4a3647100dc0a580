import { BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import { BusinessEntityLogo, type BusinessEntityLogoProps } from './BusinessEntityLogo';

/** Whether "no business" is drawn as the household, or not at all. */
export type NonePresentation = 'household' | 'hidden';

type Props = Omit<BusinessEntityLogoProps, 'emptyStateIconName'> & {
  value: string;
  nonePresentation?: NonePresentation;
};

/** The icon of one business option. */
export function BusinessEntityIcon({
  value,
  logoUrl,
  color,
  size = 24,
  iconSize = 12,
  borderRadius,
  nonePresentation = 'household',
}: Props) {
  const sizes = { size, iconSize, borderRadius };
  if (value !== BUSINESS_ENTITY_NONE_VALUE) return <BusinessEntityLogo logoUrl={logoUrl} color={color} {...sizes} />;
  return nonePresentation === 'hidden' ? null : <BusinessEntityLogo emptyStateIconName="home-filled" {...sizes} />;
}
