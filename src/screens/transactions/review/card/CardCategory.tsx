/*
 * Draws the category field of a card and, under it, a few suggested categories as pills. A press
 * on the field opens the full selection for the transaction, while a press on a pill hands that
 * category to the caller, which has to save it. With no suggestions the row of pills is left out.
 */
import { QelButton } from '@/components/qel/QelButton';
import { QelView } from '@/components/qel/QelView';
import { useNavigation } from '@/navigation/useNavigation';
import type { RapidReviewCategoryFieldsFragment as Category } from '@common/generated/graphql';
import { SelectCategoryScreenRoute } from '../../routes';
import { CardField } from './CardField';

const MAX_SUGGESTIONS = 3;

type Props = {
  transactionId: string;
  category: Category;
  /**
   * Drawn in the order given, so the best ones must come first.
   */
  recommended: readonly Category[];
  onPressRecommended: (category: Category) => void;
};

/** The category, with the likeliest other ones a single press away. */
export function CardCategory({ transactionId, category, recommended, onPressRecommended }: Props) {
  const { showModal } = useNavigation();
  // The current category is taken out before the cut: if A is set and A, B, C, D are recommended,
  // the pills are B, C and D, not just B and C.
  const suggestions = recommended.filter(({ id }) => id !== category.id).slice(0, MAX_SUGGESTIONS);

  return (
    <QelView className="border-b border-divider-primary">
      <CardField
        label="Category"
        value={category.name}
        emoji={category.icon}
        className="border-b-0"
        onPress={() => showModal(SelectCategoryScreenRoute, { transactionId, disableRuleToast: true })}
      />
      {suggestions.length > 0 && (
        <QelView className="flex-row flex-wrap justify-end gap-xs px-default pb-sm">
          {suggestions.map((suggestion) => (
            <QelButton
              key={suggestion.id}
              variant="default"
              size="xs"
              rounded="pill"
              aria-label={`Change category to ${suggestion.name}`}
              onPress={() => onPressRecommended(suggestion)}
            >
              {`${suggestion.icon} ${suggestion.name}`}
            </QelButton>
          ))}
        </QelView>
      )}
    </QelView>
  );
}
