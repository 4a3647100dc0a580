/*
 * Invites the user to add a goal, with a picture, a short text, a link to the help center and one
 * button. The component holds no state and loads no goals: what the button does is up to the
 * caller, through `onAddGoal`.
 */
import { Image } from 'expo-image';
import { View } from 'react-native';
import { Card } from '@/components/kit/layout/Card';
import { InlineLink } from '@/components/kit/text/InlineLink';
import { QelButton } from '@/components/qel/QelButton';
import { QelPlusIcon } from '@/components/qel/QelIcon';
import { QelText } from '@/components/qel/QelText';
import { openURL } from '@/lib/links/openURL';
import { resolveGoalsAssetUrl, SAVINGS_GOALS_EMPTY_STATE_IMAGES } from '../shared/goalPictures';
import { useTheme } from '@/theme/useTheme';
import { HELP_CENTER_URL } from '@common/constants/urls';
import { SAVINGS_GOALS } from '@common/copy/savingsGoals';

/**
 * Made once for the module, since it depends on no props or state, and placed inside a text so
 * that it flows with the sentence. `void` marks that the result of opening the link is not
 * awaited.
 */
const HELP_LINK = (
  <InlineLink
    size="small"
    color="content.link"
    style={{ textDecorationLine: 'underline' }}
    onPress={() => void openURL(HELP_CENTER_URL)}
  >
    help center
  </InlineLink>
);
const { TITLE, SUBTITLE, BUTTON_TITLE } = SAVINGS_GOALS.EMPTY_STATE;

export function SavingsGoalsEmptyState({ onAddGoal }: { onAddGoal: () => void }) {
  // Selects the picture for the current theme. Its `alt` is blank because the heading and subtitle
  // already say everything a screen reader needs.
  const { uiTheme } = useTheme();
  return (
    <Card>
      <View className="items-center gap-default px-default py-2xl">
        <Image
          source={resolveGoalsAssetUrl(SAVINGS_GOALS_EMPTY_STATE_IMAGES[uiTheme].hero)}
          alt=""
          contentFit="cover"
          style={{ width: 276, height: 200 }}
        />
        <View className="items-center gap-2xs">
          <QelText role="heading" aria-level={2} size="lg" weight="medium" className="text-center">
            {TITLE}
          </QelText>
          <QelText size="sm" color="secondary" className="text-center">
            {SUBTITLE}
          </QelText>
        </View>
        <QelText size="sm" color="secondary" className="text-center">
          Visit our {HELP_LINK} to learn more.
        </QelText>
        <QelButton variant="primary" size="md" icon={<QelPlusIcon />} onPress={onAddGoal}>
          {BUTTON_TITLE}
        </QelButton>
      </View>
    </Card>
  );
}
