/*
 * Draws a wrapping row of cards from the onboarding slides. The index of a slide ties its copy to
 * the drawing in PICTURES and to the number in the video's file name. The theme picks the light or
 * the dark video, and a card without a video address keeps its drawing.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { LoopingVideo } from '@/platform/LoopingVideo';
import { useTheme } from '@/theme/useTheme';
import { orServerPage, STATIC_ASSETS_BASE_URL } from '@common/constants/urls';
import { CONTINUOUS_MONITORING_ONBOARDING } from '@common/copy/continuousMonitoringOnboarding';
import { SavingPicture, StepsPicture, WatchPicture } from '../pictures/scenes';

/**
 * The order has to follow SLIDES, since the lookup is by index; a slide past the third would have
 * no drawing.
 */
const PICTURES = [<WatchPicture key="watch" />, <SavingPicture key="saving" />, <StepsPicture key="steps" />];

/** Only a site of our own has the videos; without one, the drawing stays. */
const getVideoUrl = (index: number, isDark: boolean) =>
  orServerPage(`${STATIC_ASSETS_BASE_URL}/found-money/advice_animation_${index + 1}${isDark ? '_dark' : ''}.mp4`, '');

interface Props {
  title: string;
  description: string;
  uri: string;
  /** Until the video plays. */
  picture: ReactNode;
}

/**
 * The drawing is rendered even when there is a video, which follows it in the same clipped 4:3
 * box, so the card has something to show before playback.
 */
function AdviceFeatureCard({ title, description, uri, picture }: Props) {
  return (
    <View className="max-w-[420px] min-w-[210px] grow basis-0 gap-default rounded-lg bg-background-primary p-default shadow-sm">
      <View className="overflow-hidden rounded-lg" style={{ aspectRatio: 4 / 3 }}>
        {picture}
        {!!uri && <LoopingVideo url={uri} />}
      </View>
      <View className="gap-3xs pb-2xs">
        <QelText weight="medium" className="text-center">
          {title}
        </QelText>
        <QelText size="sm" color="secondary" className="text-center">
          {description}
        </QelText>
      </View>
    </View>
  );
}

/** What advice does, in three pictures. */
export function AdviceFeatureCards() {
  // Ends up in the file name: the first slide asks for advice_animation_1.mp4, or for
  // advice_animation_1_dark.mp4 in the dark theme.
  const isDark = useTheme().uiTheme === 'dark';
  return (
    <View className="flex-row flex-wrap justify-center gap-default">
      {CONTINUOUS_MONITORING_ONBOARDING.SLIDES.map(({ TITLE, DESCRIPTION }, index) => (
        <AdviceFeatureCard
          key={TITLE}
          title={TITLE}
          description={DESCRIPTION}
          uri={getVideoUrl(index, isDark)}
          picture={PICTURES[index]}
        />
      ))}
    </View>
  );
}
