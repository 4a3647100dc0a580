/*
 * Draws one step of an insight's instructions as a row that can be checked, with an optional link.
 * The row holds no state: the parent passes in whether it is checked and gets the index back on a
 * press. A checked row shrinks to its struck-through title, without the instruction or link
 * beneath.
 */
import { noop } from 'es-toolkit';
import { View } from 'react-native';
import { Icon } from '@/components/kit/media/Icon';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { openWithSystem } from '@/platform/urlOpener';
import { cn } from '@/theme/classNames';
import { layers } from '../components/layers';
import { getStepLink, type DiyStep } from '../steps/steps';

interface Props {
  step: DiyStep;
  index: number;
  totalSteps: number;
  isChecked: boolean;
  /**
   * Takes the zero-based index, not the number shown to the user.
   */
  onToggle: (index: number) => void;
}

/**
 * The address itself is the text, cut to one line. A failed attempt to open it is swallowed, so
 * the user gets no message.
 */
function StepLink({ link }: { link: string }) {
  return (
    <QelPressable
      role="link"
      hitSlop={8}
      onPress={() => void openWithSystem(link).catch(noop)}
      className="mt-2xs flex-row items-center gap-2xs self-start active:opacity-60"
    >
      <QelText size="sm" color="link" numberOfLines={1} className="shrink">
        {link}
      </QelText>
      <Icon name="external-link" size={14} color="content.link" />
    </QelPressable>
  );
}

export function DiyStepRow({ step, index, totalSteps, isChecked, onToggle }: Props) {
  // A step without a number takes its place in the list, so index 0 shows as 1.
  const { title, instruction, step_number: number = index + 1 } = step;
  const link = getStepLink(step);
  // The checkbox fills the row beneath the content instead of wrapping it, so the link isn't
  // nested in another button. Text and check mark let presses through to the checkbox, while the
  // link keeps its own. The last row has no divider.
  return (
    <View className={cn(index < totalSteps - 1 && 'border-b border-divider-primary')}>
      <QelPressable
        role="checkbox"
        aria-checked={isChecked}
        aria-label={title || instruction || `Step ${number}`}
        onPress={() => onToggle(index)}
        className="absolute inset-0 active:bg-background-primary-hover web:hover:bg-background-primary-hover"
      />
      <View className="flex-row items-start gap-default p-default" style={layers.passThrough}>
        <View className="flex-1" style={layers.passThrough}>
          <View className="gap-3xs" style={layers.untouchable}>
            <QelText
              weight={isChecked ? 'book' : 'medium'}
              color={isChecked ? 'secondary' : 'primary'}
              className={cn(isChecked && 'line-through')}
            >
              {`${number}. ${title || (instruction ?? '')}`}
            </QelText>
            {!isChecked && !!title && !!instruction && (
              <QelText size="sm" color="secondary">
                {instruction}
              </QelText>
            )}
          </View>
          {!isChecked && link && <StepLink link={link} />}
        </View>
        <View
          className={cn(
            'size-6 items-center justify-center rounded-full',
            isChecked ? 'bg-content-success' : 'bg-progress-background',
          )}
          style={layers.untouchable}
        >
          {isChecked && <Icon name="check" size={14} color="content.white" />}
        </View>
      </View>
    </View>
  );
}
