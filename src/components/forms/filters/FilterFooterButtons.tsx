/*
 * Puts two buttons of equal width side by side: "Clear all" calls `onClear`, and "Apply" is the
 * form's own button.
 */
import { View } from 'react-native';
import { QelButton } from '../../qel/QelButton';
import { FormButton } from '../FormButton';

type Props = {
  onClear: () => void;
  /** Whether there is anything to clear. */
  isValid: boolean;
};

/**
 * The arrow function around `onClear` keeps the press event from reaching it as an argument.
 */
export function FilterFooterButtons({ onClear, isValid }: Props) {
  return (
    <View className="flex-row items-center gap-default">
      <QelButton variant="default" size="md" className="flex-1" disabled={!isValid} onPress={() => onClear()}>
        Clear all
      </QelButton>
      <FormButton title="Apply" size="md" className="flex-1" disabled={false} />
    </View>
  );
}
