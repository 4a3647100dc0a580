import type { PropsWithChildren } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { NavBarWithProgress } from '@/navigation/bars/NavBarWithProgress';
import { useNavigationContextSafe } from '@/navigation/NavigationContext';
import { spacePx } from '@/theme/tokens';
import { Screen } from '../kit/layout/Screen';
import { ScrollView } from '../kit/layout/ScrollView';
import { OnboardingHeader } from './OnboardingHeader';

type Props = PropsWithChildren<{
  title?: string;
  subtitle?: string;
  /** Counted from 1. With a count, the top bar tells how far the person has come. */
  currentStep?: number;
  stepCount?: number;
  testID?: string;
}>;

/** One question, or a few fields. The column stays narrow on a tablet, and the route names the white ground. */
export function StepPage({ title, subtitle, currentStep, stepCount, testID, children }: Props) {
  const { bottom } = useSafeAreaInsets();
  const route = useNavigationContextSafe();
  return (
    // In the catalogue there is no route to name it.
    <Screen backgroundColor={route?.backgroundColor ? undefined : 'background.primary'} testID={testID}>
      {currentStep && stepCount && (
        <NavBarWithProgress title={`Step ${currentStep} of ${stepCount}`} progress={currentStep / stepCount} />
      )}
      <ScrollView contentContainerClassName="grow px-xl pt-2xl">
        {/* In a browser this is a <form>, by which password managers tell which fields belong together. */}
        <View
          role="form"
          className="w-full max-w-prompt grow gap-xl self-center"
          style={{ paddingBottom: bottom + spacePx.xl }}
        >
          {!!title && <OnboardingHeader centered title={title} subtitle={subtitle} />}
          {children}
        </View>
      </ScrollView>
    </Screen>
  );
}
