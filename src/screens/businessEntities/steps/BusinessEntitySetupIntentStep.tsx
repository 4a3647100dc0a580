/*
 * Asks whether the member tracked a business before, as a group of radio buttons. The choice lives
 * in local state until Next is pressed; then it is sent to the server, told to the parent and the
 * flow moves on.
 */
import { useState } from 'react';
import { View } from 'react-native';
import { Radio } from '@/components/forms/Radio';
import { QelButton } from '@/components/qel/QelButton';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { captureGraphQlMutationError } from '@/lib/errors/reporting';
import { arrowKeyProps } from '@/platform/inputProps';
import { BUSINESS_ENTITY_INTENT_CONTENT } from '../shared/constants';
import { useBusinessTrackingSetupIntent } from '../useBusinessTrackingSetupIntent';
import { SetupStep } from '@/screens/household/shared/SetupStep';
import { cn } from '@/theme/classNames';

const { title, description, options } = BUSINESS_ENTITY_INTENT_CONTENT;

interface Props {
  onIntentSelected: (wasAlreadyTracking: boolean) => void;
  onNext: () => void;
}

export function BusinessEntitySetupIntentStep({ onIntentSelected, onNext }: Props) {
  // Three states: undefined means not answered yet, while false is a real answer. That is why the
  // footer compares with undefined; a plain truth check would hide Next from those who answer no.
  const [choice, setChoice] = useState<boolean>();
  const { persistIntent, isSaving } = useBusinessTrackingSetupIntent();

  // Takes the answer as an argument, because the button exists just when `choice` is defined and
  // so passes a true boolean. A failed save is reported and swallowed, and the two callbacks below
  // run either way.
  async function next(answer: boolean) {
    // The answer only chooses words, so nobody is held up when it can't be saved.
    await persistIntent(answer).catch(captureGraphQlMutationError);
    // The parent hears the answer before it is asked to move on, so it can take the answer into
    // account for the steps that follow.
    onIntentSelected(answer);
    onNext();
  }

  return (
    <SetupStep
      title={title}
      subtitle={description}
      footer={
        choice !== undefined && (
          <QelButton
            variant="primary"
            size="lg"
            isLoading={isSaving}
            disabled={isSaving}
            onPress={() => void next(choice)}
          >
            Next
          </QelButton>
        )
      }
    >
      <View role="radiogroup" {...arrowKeyProps} aria-label={title} className="gap-sm">
        {options.map((option) => {
          // A strict comparison, so nothing is checked at first: an option with the value false
          // doesn't match undefined. Once `choice` is false, that option alone is checked, given
          // that the options have different values.
          const isChosen = option.value === choice;
          return (
            <QelPressable
              key={option.label}
              role="radio"
              aria-checked={isChosen}
              onPress={() => setChoice(option.value)}
              className={cn(
                'flex-row items-center gap-default rounded-lg border bg-background-primary p-default active:bg-background-primary-hover web:hover:bg-background-primary-hover',
                isChosen ? 'border-border-brand' : 'border-border-primary',
              )}
            >
              <View className="flex-1 gap-3xs">
                <QelText weight="medium">{option.label}</QelText>
                <QelText size="sm" color="secondary">
                  {option.description}
                </QelText>
              </View>
              <Radio active={isChosen} />
            </QelPressable>
          );
        })}
      </View>
    </SetupStep>
  );
}
