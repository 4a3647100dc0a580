/*
 * Renders a suggested question as a button. A prompt split into segments is drawn piece by piece,
 * with known entities in a two-colour gradient and amounts formatted as currency; one without
 * segments shows its plain text. The card reads the theme once and hands it to the gradient
 * helper, which is no hook and so can be called inside the loop.
 */
import { Fragment } from 'react';
import { GradientText } from '@/components/kit/text/GradientText';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { formatCurrencyMaybeThousands } from '@/lib/privacy/formatCurrency';
import { cn } from '@/theme/classNames';
import { resolveColor, type ColorName } from '@/theme/colors';
import type { Theme } from '@/theme/Theme';
import { useTheme } from '@/theme/useTheme';
import type { Maybe } from '@common/lib/guards';
import type { SmartPrompt } from './useSmartPrompts';

/**
 * Partial, so that the types make a lookup admit that an entity type may have no entry.
 */
const ENTITY_GRADIENTS: Partial<Record<string, readonly [start: ColorName, end: ColorName]>> = {
  merchant: ['chart.fill.green', 'chart.fill.blue'],
  category: ['chart.fill.pink', 'chart.fill.purple'],
  amount: ['chart.fill.orange', 'chart.fill.yellow'],
  budget: ['chart.fill.blue', 'chart.fill.purple'],
  goal: ['red9', 'chart.fill.orange'],
};

/** The colours of a thing that a prompt names; null for plain words. */
function getEntityGradient(entityType: Maybe<string>, theme: Theme) {
  // A missing or unknown type finds no entry, and the empty array lets the destructuring give
  // undefined instead of throwing.
  const [start, end] = ENTITY_GRADIENTS[entityType ?? ''] ?? [];
  return start && end ? { startColor: resolveColor(start, theme), endColor: resolveColor(end, theme) } : null;
}

function formatSegmentText(text: string, entityType: Maybe<string>) {
  // NaN covers both a segment that is no amount and an amount that can't be read, so one check
  // keeps the text as it is. "1250" becomes 1250 and is formatted; "a lot" stays "a lot".
  const amount = entityType === 'amount' ? parseFloat(text) : NaN;
  return Number.isNaN(amount) ? text : formatCurrencyMaybeThousands(amount);
}

interface Props {
  prompt: SmartPrompt;
  position: number;
  /**
   * Gets the prompt and position back, so a list can give the same handler to all its cards.
   */
  onPress: (prompt: SmartPrompt, position: number) => void;
  disabled?: boolean;
}

/** A question to press, in which the household's own merchants, budgets and the like stand out. */
export function SmartPromptCard({ prompt, position, onPress, disabled }: Props) {
  const theme = useTheme();
  // Null and missing segments are treated like an empty list, which falls back to promptText.
  const segments = prompt.promptSegments ?? [];

  return (
    <QelPressable
      aria-label={prompt.promptText ?? undefined}
      disabled={disabled}
      onPress={() => onPress(prompt, position)}
      className={cn(
        'min-h-12 justify-center rounded-lg bg-background-primary px-default py-sm shadow-md active:opacity-70 web:hover:bg-background-secondary',
        disabled && 'opacity-50',
      )}
    >
      <QelText className="text-center">
        {segments.length === 0
          ? prompt.promptText
          : segments.map(({ text, icon, entityType }, index) => {
              // Colours the words alone: the icon is put before them, outside the gradient. The
              // index is the key because segments have no id and their texts may repeat.
              const gradient = getEntityGradient(entityType, theme);
              const words = formatSegmentText(text ?? '', entityType);
              return (
                <Fragment key={index}>
                  {icon && `${icon} `}
                  {gradient ? <GradientText {...gradient}>{words}</GradientText> : words}
                </Fragment>
              );
            })}
      </QelText>
    </QelPressable>
  );
}
