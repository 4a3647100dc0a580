import type { PropsWithChildren, ReactNode } from 'react';
import { View } from 'react-native';
import { Screen } from '@/components/kit/layout/Screen';
import { OnboardingHeader } from '@/components/pages/OnboardingHeader';
import { PageBody, PageFooter } from '@/components/pages/PageBody';
import { QelButton } from '@/components/qel/QelButton';
import type { NavBarProps } from '@/navigation/bars/NavBar';
import { NavBarWithProgress } from '@/navigation/bars/NavBarWithProgress';
import { useIsFlexBudgeting } from '@/screens/household/shared/useHouseholdPreference';
import { getProgress, type BudgetOnboardingStep } from './steps';

/** What each step hands on to the next. */
export type BudgetOnboardingStepProps = {
  /** Whether there was a budget when the walkthrough began, which makes one itself on the way. */
  isExistingUser?: boolean;
};

type Props = PropsWithChildren<{
  step: BudgetOnboardingStep;
  /** Over the heading. */
  picture?: ReactNode;
  title: string;
  description?: ReactNode;
  /** Which way the progress is measured on, where the household has yet to choose. */
  isFlex?: boolean;
  /** Over the button. */
  footer?: ReactNode;
  right?: NavBarProps['right'];
  nextButtonText?: string;
  isPending?: boolean;
  isDisabled?: boolean;
  onNext: () => unknown;
}>;

/** A step of the budget's walkthrough: a heading, its cards, and the button that leads on. */
export function BudgetOnboardingScreen({ step, title, description, footer, children, ...props }: Props) {
  const isFlexBudgeting = useIsFlexBudgeting();
  const { picture, right, nextButtonText = 'Continue', isPending, isDisabled, onNext } = props;
  return (
    <Screen>
      <NavBarWithProgress
        title="Budget Setup"
        right={right}
        progress={getProgress(step, props.isFlex ?? isFlexBudgeting)}
      />
      <PageBody>
        {picture}
        <View className="gap-xs py-xs">
          <OnboardingHeader
            centered={Boolean(picture)}
            title={title}
            subtitle={typeof description === 'string' ? description : undefined}
          />
          {typeof description !== 'string' && description}
        </View>
        {children}
      </PageBody>
      <PageFooter>
        {footer}
        <QelButton
          variant="primary"
          size="lg"
          isLoading={isPending}
          disabled={isPending || isDisabled}
          onPress={() => void onNext()}
        >
          {nextButtonText}
        </QelButton>
      </PageFooter>
    </Screen>
  );
}
