/*
 * Ends a set-up with a timed scene: a spinner gives way to a check mark and confetti, benefits
 * appear in turn, and the button that leads on comes last. One counter drives it all, going up
 * each second until it reaches `LAST_TICK`. Each part compares that counter with its own
 * threshold, so there are no separate timers to keep in step.
 */
import { useEffect, useState, type PropsWithChildren } from 'react';
import { View } from 'react-native';
import { CheckCircle } from '@/components/kit/feedback/CheckCircle';
import { OUT_OF_REACH } from '@/components/kit/layout/outOfReach';
import { ScrollView } from '@/components/kit/layout/ScrollView';
import { Icon, type IconName } from '@/components/kit/media/Icon';
import { Confetti } from '@/components/kit/motion/Confetti';
import { FadeInView } from '@/components/kit/motion/FadeInView';
import { PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { QelText } from '@/components/qel/QelText';
import { preventOrphans } from '@common/lib/strings';

const TICK_MS = 1000;
/**
 * The button appears at this tick, about five seconds in. The benefit at index 4 appears at the
 * same moment, and one at index 5 would never show, so the list has room for five.
 */
const LAST_TICK = 5;
const FADE_MS = 300;

export interface SetupBenefit {
  icon: IconName;
  title: string;
  description: string;
}

interface Props {
  loadingTitle: string;
  completeTitle: string;
  /** When the spinner gives way to the check mark, in seconds. */
  completesAfter: number;
  /**
   * Shown in this order, the first after one tick. The titles serve as React keys and must differ.
   */
  benefits: readonly SetupBenefit[];
  buttonTitle: string;
  onNext: () => void;
}

function useTicks() {
  const [ticks, setTicks] = useState(0);
  useEffect(() => {
    // Returning before a timeout is set ends the chain; until then each new tick runs the effect
    // again and schedules the next.
    if (ticks === LAST_TICK) return;
    const timer = setTimeout(() => setTicks(ticks + 1), TICK_MS);
    // Drops the pending timeout if the step goes away in mid-count.
    return () => clearTimeout(timer);
  }, [ticks]);
  return ticks;
}

/** Holds its room from the start, so that nothing moves when it appears. */
function Appearing({ isDue, children }: PropsWithChildren<{ isDue: boolean }>) {
  // The two branches have different root elements, so React mounts the children anew when they are
  // due. The fade starts at that point, and state held inside the children wouldn't carry over.
  if (isDue) return <FadeInView duration={FADE_MS}>{children}</FadeInView>;
  return (
    <View className="opacity-0" {...OUT_OF_REACH}>
      {children}
    </View>
  );
}

function Benefit({ icon, title, description }: SetupBenefit) {
  return (
    <View className="items-center">
      <Icon name={icon} size={24} color="content.brand" />
      <QelText weight="medium" className="mt-xs text-center">
        {title}
      </QelText>
      <QelText size="sm" color="secondary" className="text-center">
        {description}
      </QelText>
    </View>
  );
}

/** The end of a set-up: what it was good for appears one by one, then the way on. */
export function SetupSuccessStep({ completesAfter, benefits, ...props }: Props) {
  const ticks = useTicks();
  // With `completesAfter` at 3, the spinner gives way at the third tick. A value above `LAST_TICK`
  // is never reached, and the spinner would go on beside the button.
  const isComplete = ticks >= completesAfter;

  return (
    <>
      <ScrollView contentContainerClassName="grow items-center justify-center p-xl">
        <View className="w-full max-w-[320px] items-center gap-2xl">
          <View className="items-center gap-default">
            <View className="h-10 justify-center">
              {isComplete ? (
                <CheckCircle size={36} iconSize={16} backgroundColor="content.success" />
              ) : (
                <QelSpinner size="lg" />
              )}
            </View>
            <QelText role="heading" aria-live="polite" size="xl" weight="medium" className="text-center">
              {preventOrphans(isComplete ? props.completeTitle : props.loadingTitle)}
            </QelText>
          </View>
          {benefits.map((benefit, index) => (
            <Appearing key={benefit.title} isDue={ticks > index}>
              <Benefit {...benefit} />
            </Appearing>
          ))}
        </View>
      </ScrollView>
      <Appearing isDue={ticks === LAST_TICK}>
        <PageFooter>
          <QelButton variant="primary" size="lg" onPress={props.onNext}>
            {props.buttonTitle}
          </QelButton>
        </PageFooter>
      </Appearing>
      {isComplete && <Confetti />}
    </>
  );
}
