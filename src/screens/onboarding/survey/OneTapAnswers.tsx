import { View } from 'react-native';
import { OnboardingChoiceButton } from './OnboardingChoiceButton';
import { useAnswerOnce } from './useAnswerOnce';

interface Props {
  answers: readonly { name: string; displayName: string }[];
  onAnswer: (name: string) => Promise<void> | void;
}

/** Answers of which one tap is enough. The tapped one stays lit while it is being stored. */
export function OneTapAnswers({ answers, onAnswer }: Props) {
  const [given, give] = useAnswerOnce(onAnswer);
  return (
    <View className="gap-xs">
      {answers.map(({ name, displayName }) => (
        <OnboardingChoiceButton key={name} value={name === given} onPress={() => give(name)}>
          {displayName}
        </OnboardingChoiceButton>
      ))}
    </View>
  );
}
