/*
 * Asks a question with two buttons that act as a radio group. The parent holds the answer.
 */
import { Keyboard, View } from 'react-native';
import { QelText } from '@/components/qel/QelText';
import { arrowKeyProps } from '@/platform/inputProps';
import { OnboardingChoiceButton } from './OnboardingChoiceButton';

interface Props {
  title: string;
  /** `undefined` until it is answered. */
  value?: boolean;
  onChange: (value: boolean) => void;
}

export function YesNoQuestion({ title, value, onChange }: Props) {
  // The button's own argument, the opposite of its value, is ignored. Pressing a selected Yes
  // reports true again, so an answer can be changed but not cleared.
  function choose(answer: boolean) {
    Keyboard.dismiss();
    onChange(answer);
  }

  // The group carries the title as its label, so the visible text is hidden from screen readers to
  // keep it from being read twice. Comparing with === leaves both buttons unselected while value
  // is undefined.
  return (
    <View className="gap-xs">
      <QelText aria-hidden size="sm" weight="medium">
        {title}
      </QelText>
      <View role="radiogroup" {...arrowKeyProps} aria-label={title} className="flex-row gap-xs">
        {[true, false].map((answer) => (
          <OnboardingChoiceButton
            key={String(answer)}
            role="radio"
            aria-checked={value === answer}
            value={value === answer}
            onPress={() => choose(answer)}
            className="flex-1"
          >
            {answer ? 'Yes' : 'No'}
          </OnboardingChoiceButton>
        ))}
      </View>
    </View>
  );
}
