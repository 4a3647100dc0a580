/*
 * Lists fixed benefits of inviting someone to the household, each as an icon beside a title and a
 * description. The wording lives in the constant below, and callers can change just the icon
 * colour and the two font sizes.
 */
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { Text } from '@/components/kit/text/Text';
import type { ColorName } from '@/theme/colors';
import type { FontSize } from '@/theme/typography';

/**
 * `as const` keeps each icon name a literal type, which `Icon` can check; a plain string would be
 * too wide. The titles double as React keys, so no two may be the same.
 */
const INVITE_MEMBER_BENEFITS = [
  {
    icon: 'smile',
    title: 'One place for yours, mine, and ours',
    description: 'Bring separate and shared accounts together into one clear view.',
  },
  {
    icon: 'users',
    title: 'See your finances, solo and together',
    description: 'Switch between personal and shared views of spending, net worth, and more.',
  },
  {
    icon: 'award',
    title: 'Reach your goals as a team',
    description: 'Track progress on shared goals and grow your net worth together.',
  },
] as const;

type Props = { iconColor?: ColorName; headingFontSize?: FontSize; subheadingFontSize?: FontSize };

export function InviteMemberBenefits({
  iconColor = 'content.brand',
  headingFontSize = 'base',
  subheadingFontSize = 'small',
}: Props) {
  return (
    <View className="gap-lg">
      {INVITE_MEMBER_BENEFITS.map(({ icon, title, description }) => (
        <View key={title} className="flex-row gap-sm">
          <View className="pt-3xs">
            <Icon name={icon} size={20} color={iconColor} />
          </View>
          <View className="flex-1 gap-3xs">
            <Text size={headingFontSize} fontStyle="medium" color="content.primary">
              {title}
            </Text>
            <Text size={subheadingFontSize} color="content.secondary">
              {description}
            </Text>
          </View>
        </View>
      ))}
    </View>
  );
}
