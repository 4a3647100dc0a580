/*
 * Lists a split's category, owner, business and tags as small lines with an icon. The split holds
 * ids, which the line components look up in the household's data, so a line appears once its
 * lookup succeeds. A value that a rule leaves open gets a line that says "Original" instead.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Dot } from '@/components/kit/feedback/Dot';
import { Avatar } from '@/components/kit/media/Avatar';
import { QelText } from '@/components/qel/QelText';
import { BusinessEntityIcon } from '@/screens/businessEntities/shared/BusinessEntityIcon';
import { BusinessEntityLogo } from '@/screens/businessEntities/shared/BusinessEntityLogo';
import { useAreBusinessesOn } from '@/screens/businessEntities/shared/useAreBusinessesOn';
import { useBusinessEntityOptions } from '@/screens/businessEntities/shared/useBusinessEntityOptions';
import { useGetCategory } from '@/screens/categories/shared/useGetCategory';
import { OwnershipAvatar } from '@/screens/household/shared/OwnershipAvatar';
import { useHouseholdPreference } from '@/screens/household/shared/useHouseholdPreference';
import { useOwnershipOptions } from '@/screens/household/shared/useOwnershipOptions';
import { useTransactionTags } from '@/screens/tags/useTransactionTags';
import { BUSINESS_ENTITY_HOUSEHOLD_LABEL, BUSINESS_ENTITY_NONE_VALUE } from '@common/lib/businessEntitySet';
import type { Split } from './splitValues';

type Props = { split: Split; isRuleSplit: boolean };

/**
 * Shared by the two business icons, so that an original and a chosen business look alike in size.
 */
const LOGO_SIZES = { size: 20, iconSize: 10, borderRadius: 6 };

/**
 * An emoji arrives as a string and has to be wrapped, since React Native allows strings just
 * inside text. The icon is hidden from screen readers because the text beside it says what the
 * line is about. The fixed width of the icon's box keeps the texts aligned.
 */
function Line({ icon, children }: { icon: ReactNode; children: string }) {
  return (
    <View className="flex-row items-center">
      <View aria-hidden className="w-8 items-center">
        {typeof icon === 'string' ? <QelText size="sm">{icon}</QelText> : icon}
      </View>
      <QelText size="sm" color="secondary" numberOfLines={1} className="shrink">
        {children}
      </QelText>
    </View>
  );
}

function CategoryLine({ split: { categoryId }, isRuleSplit }: Props) {
  const { category } = useGetCategory(categoryId);
  // For a transaction's split a missing category is no choice, so it falls through and yields no
  // line.
  if (!categoryId && isRuleSplit) return <Line icon="📁">Original category</Line>;
  // Undefined until the category is found, for which React draws nothing.
  return category && <Line icon={category.icon}>{category.name}</Line>;
}

/**
 * The hooks run before the first return, because their order may not depend on the preference.
 * Without collaboration tools the line is left out altogether. A missing owner reads "Original
 * owner", whereas an id that matches no option gives no line.
 */
function OwnerLine({ split: { ownerUserId } }: Props) {
  const hasOwners = useHouseholdPreference('collaborationToolsEnabled');
  const owner = useOwnershipOptions().options.find(({ value }) => value === ownerUserId);
  if (!hasOwners) return null;
  if (!ownerUserId) return <Line icon={<Avatar size={20} />}>Original owner</Line>;
  if (!owner) return null;

  const { value, label, profilePictureUrl } = owner;
  const avatar = (
    <OwnershipAvatar userId={value} userName={label} userProfilePictureUrl={profilePictureUrl} showLabel={false} />
  );
  return <Line icon={avatar}>{label}</Line>;
}

/**
 * Tells three cases apart: a rule that leaves the business open, a split that belongs to the
 * household, and one with a business. The first two both lack an id, which is what
 * `businessEntityIsUnassigned` is for.
 */
function BusinessLine({ split: { businessEntityId, businessEntityIsUnassigned }, isRuleSplit }: Props) {
  const areBusinessesOn = useAreBusinessesOn();
  const { options } = useBusinessEntityOptions({
    noneOptionLabel: BUSINESS_ENTITY_HOUSEHOLD_LABEL,
    skip: !areBusinessesOn,
  });
  // The option for no business doesn't count. Where it is the sole one, each split would read
  // "Household", which tells nothing, so the line is left out.
  const hasBusiness = options.some(({ value }) => value !== BUSINESS_ENTITY_NONE_VALUE);
  if (!areBusinessesOn || !hasBusiness) return null;
  // With the flag set, a rule's split without an id goes on to the lookup below and reads
  // "Household" instead of "Original business".
  if (isRuleSplit && !businessEntityId && !businessEntityIsUnassigned) {
    return <Line icon={<BusinessEntityLogo {...LOGO_SIZES} />}>Original business</Line>;
  }

  // A missing id is looked up as the none value, whose option bears the household's label. An
  // unknown id finds nothing and draws no line.
  const business = options.find(({ value }) => value === (businessEntityId ?? BUSINESS_ENTITY_NONE_VALUE));
  return business && <Line icon={<BusinessEntityIcon {...business} {...LOGO_SIZES} />}>{business.label}</Line>;
}

/** The lines under a split's name. What the household doesn't know is left out rather than shown wrong. */
export function SplitDetails(props: Props) {
  // Turns the split's tag ids into tags with a name and a colour, one line for each that comes
  // back.
  const { getTags } = useTransactionTags();
  return (
    <View className="-ml-1.5 flex-1 gap-1.5 pt-xs">
      <CategoryLine {...props} />
      <OwnerLine {...props} />
      <BusinessLine {...props} />
      {getTags(props.split.tags).map(({ id, name, color }) => (
        <Line key={id} icon={<Dot size={10} color={color} />}>
          {name}
        </Line>
      ))}
    </View>
  );
}
