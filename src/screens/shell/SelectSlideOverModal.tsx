/*
 * Shows a list of options in a sheet, of which one at most is marked. The mark is kept in local
 * state, so it moves at once when a row is pressed, before the caller has passed anything back.
 */
import { useState } from 'react';
import { ScrollView } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Radio } from '@/components/forms/Radio';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelButton } from '@/components/qel/QelButton';
import { useNavigation } from '@/navigation/useNavigation';

/**
 * Primitives only, because a row is matched to the choice with strict equality.
 */
type Value = string | number | boolean | null;

interface SelectSlideOverModalProps {
  title?: string;
  /**
   * Values must differ as strings too, since they serve as the rows' keys: 1 and "1" would
   * collide, as would null and "null".
   */
  options: readonly { value: Value; label: string }[];
  /** The choice when the sheet opens. */
  value?: Value;
  // A method, so that a caller may take the narrower type of its own options.
  onChange(value: Value): void;
}

/** A single choice: picking a row reports its value and closes the sheet. */
export function SelectSlideOverModal({ title, options, value, onChange }: SelectSlideOverModalProps) {
  const { dismissModal } = useNavigation();
  const { bottom } = useSafeAreaInsets();
  // Only the first value counts; a later change of the property does not move the mark. With no
  // value given, no row is marked unless an option holds undefined, which the type rules out.
  const [chosen, setChosen] = useState(value);

  // Reports even when the pressed row was already chosen. The Done button skips this and only
  // closes the sheet, so the caller hears nothing.
  function pick(picked: Value) {
    setChosen(picked);
    onChange(picked);
    dismissModal();
  }

  return (
    <SlideOverModal
      title={title}
      headerRight={
        <QelButton variant="text" onPress={dismissModal}>
          Done
        </QelButton>
      }
    >
      <ScrollView role="radiogroup" aria-label={title} contentContainerStyle={{ paddingBottom: bottom }}>
        {options.map((option) => (
          <QelPressable
            key={String(option.value)}
            role="radio"
            aria-checked={option.value === chosen}
            onPress={() => pick(option.value)}
            className="min-h-14 flex-row items-center gap-sm border-b border-divider-primary pl-xl pr-default active:bg-background-primary-hover web:hover:bg-background-primary-hover"
          >
            <QelText className="flex-1">{option.label}</QelText>
            <Radio active={option.value === chosen} />
          </QelPressable>
        ))}
      </ScrollView>
    </SlideOverModal>
  );
}
