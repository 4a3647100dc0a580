/*
 * Turns the stored rating of one module into buttons, and each press into a complete new rating.
 * Nothing is kept here: the caller stores what `onFeedbackChange` reports and passes it back in,
 * which lights the buttons.
 */
import { FeedbackActions } from '@/screens/aiFeatures/components/FeedbackActions';
import { NEGATIVE_FEEDBACK_OPTIONS } from '@common/constants/assistant';
import type { RecapModule } from '@common/generated/graphql';

interface CardFeedback {
  feedbackType: 'positive' | 'negative';
  /** At most one of the reasons. */
  details: string[];
}

/**
 * A missing key means not yet rated. Cards that share a module would share a rating.
 */
export type FeedbackByModule = Partial<Record<RecapModule, CardFeedback>>;

interface Props {
  module: RecapModule;
  feedbackByModule: FeedbackByModule;
  onFeedbackChange: (module: RecapModule, feedback: CardFeedback) => void;
}

/**
 * The icon names must also exist with `-filled` at the end, which marks the chosen thumb.
 */
const THUMBS = [
  { feedbackType: 'positive', icon: 'thumbs-up', label: 'Helpful' },
  { feedbackType: 'negative', icon: 'thumbs-down', label: 'Not helpful' },
] as const;

/** The thumbs of one card, and the reasons for a lowered one. */
export function RecapFeedback({ module, feedbackByModule, onFeedbackChange }: Props) {
  const { feedbackType: given, details = [] } = feedbackByModule[module] ?? {};
  return (
    <FeedbackActions
      compact
      actions={THUMBS.map(({ feedbackType, icon, label }) => ({
        icon: given === feedbackType ? `${icon}-filled` : icon,
        label,
        isActive: given === feedbackType,
        // Starting with no details drops an earlier reason, even when the lit thumb is pressed
        // again; that press doesn't withdraw the rating.
        onPress: () => onFeedbackChange(module, { feedbackType, details: [] }),
      }))}
      feedbackOptions={
        given === 'negative'
          ? NEGATIVE_FEEDBACK_OPTIONS.map((label) => ({
              label,
              isActive: details.includes(label),
              // Replaces the list instead of adding to it, which keeps it to one reason.
              onPress: () => onFeedbackChange(module, { feedbackType: 'negative', details: [label] }),
            }))
          : undefined
      }
    />
  );
}
