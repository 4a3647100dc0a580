import { View } from 'react-native';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { GoalImage } from '@/screens/savingsGoals/shared/GoalImage';
import type { GoalPicture as Picture } from '@common/lib/savingsGoals/goalImageUri';

/** A goal's picture in a list of choices. */
export const GoalPicture = ({ imageStorageProvider, imageStorageProviderId }: Picture) => (
  <GoalImage
    {...{ imageStorageProvider, imageStorageProviderId }}
    showGradient={false}
    className="size-10 rounded-xs bg-background-secondary"
  />
);

/** In the place of a picture, for a choice that isn't a goal. */
export const ChoiceIcon = ({ name }: { name: IconName }) => (
  <View className="size-10 items-center justify-center rounded-xs bg-background-secondary">
    <Icon name={name} size={16} color="content.secondary" />
  </View>
);
