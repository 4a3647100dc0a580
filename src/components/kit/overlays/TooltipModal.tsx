/*
 * Draws an explanation on a slide-over sheet: rows first, then the text, then the children, then
 * an action button, all in one scroll view under a header with Done. `ActionButton` keeps the
 * running state of its own action, so a pending action disables that button and leaves Done
 * usable. Both ways out go through `dismissModal`.
 */
import type { ReactNode } from 'react';
import { ScrollView, View } from 'react-native';
import { QelButton } from '@/components/qel/QelButton';
import { QelSpinner } from '@/components/qel/QelSpinner';
import { errorAlert } from '@/lib/errors/alerts';
import { useLoading } from '@/lib/hooks/useLoading';
import { useNavigation } from '@/navigation/useNavigation';
import { Touchable } from '../buttons/Touchable';
import { Text } from '../text/Text';
import { SlideOverModal } from './SlideOverModal';

/**
 * Left under the action button and, unless the caller says otherwise, under the text when there is
 * no button.
 */
const BOTTOM_MARGIN = 70;

type TooltipButton = {
  /** Without it no button is drawn. */
  displayText?: string;
  /**
   * May return a promise, and the button then stays disabled until it settles.
   */
  onPress?: () => unknown;
  disabled?: boolean;
  /** Closes the tooltip once `onPress` has succeeded. */
  dismissAfterPress?: boolean;
  /**
   * Puts a spinner in place of the label while the action runs. Without it the label stays and
   * only changes colour.
   */
  showSpinner?: boolean;
};

export type TooltipModalProps = {
  title?: string;
  text?: ReactNode;
  textRows?: readonly { left: ReactNode; right: ReactNode }[];
  /** For what is more than a text. */
  children?: ReactNode;
  button?: TooltipButton;
  /** Under the text, when no button follows it. */
  marginBottom?: number;
};

function ActionButton({ displayText, onPress, disabled, dismissAfterPress, showSpinner }: TooltipButton) {
  const { dismissModal } = useNavigation();
  const [isRunning, run] = useLoading(async () => {
    // Also works for a missing or synchronous `onPress`. A throw or rejection skips the dismissal
    // below and comes out of `run()`, where it is caught for `errorAlert`, so the tooltip stays
    // open for another try.
    await onPress?.();
    if (dismissAfterPress) dismissModal();
  });
  const isDisabled = disabled || isRunning;

  return (
    <Touchable
      useMinimumArea
      aria-label={displayText}
      aria-busy={isRunning}
      disabled={isDisabled}
      onPress={() => run().catch(errorAlert)}
      className="m-xl min-h-6 justify-center self-start"
      style={{ marginBottom: BOTTOM_MARGIN }}
    >
      {isRunning && showSpinner ? (
        <QelSpinner />
      ) : (
        <Text fontStyle="medium" color={isDisabled ? 'content.secondary' : 'content.link'}>
          {displayText}
        </Text>
      )}
    </Touchable>
  );
}

export function TooltipModal({
  title,
  text,
  textRows,
  children,
  button,
  marginBottom = BOTTOM_MARGIN,
}: TooltipModalProps) {
  const { dismissModal } = useNavigation();
  // An empty label counts as no button, so the text keeps its bottom margin. With a button the
  // text's margin is 0, and the button's own margin makes the gap.
  const hasButton = !!button?.displayText;

  return (
    <SlideOverModal
      title={title}
      headerRight={
        <QelButton variant="text" onPress={() => dismissModal()}>
          Done
        </QelButton>
      }
    >
      <ScrollView alwaysBounceVertical={false} className="shrink grow-0">
        {textRows?.map(({ left, right }, index) => (
          <View
            key={index}
            className="flex-row items-center justify-between gap-default border-b border-divider-primary px-xl py-default"
          >
            <Text fontStyle="medium" className="shrink">
              {left}
            </Text>
            <Text className="tabular-nums">{right}</Text>
          </View>
        ))}
        {!!text && (
          <Text className="m-xl" style={{ marginBottom: hasButton ? 0 : marginBottom }}>
            {text}
          </Text>
        )}
        {!!children && <View className="p-xl pb-3xl">{children}</View>}
        {hasButton && <ActionButton {...button} />}
      </ScrollView>
    </SlideOverModal>
  );
}
