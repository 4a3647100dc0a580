/*
 * Opens the shared category chooser for one purchased item and hands the chosen row to whoever
 * opened the screen. It saves nothing itself.
 */
import { Keyboard } from 'react-native';
import { useNavigation } from '@/navigation/useNavigation';
import { CategoryChooser } from '@/screens/categories/shared/CategoryChooser';
import type { CategoryRow } from '@/screens/categories/shared/categorySections';

type Props = {
  onSelect: (category: CategoryRow) => void;
  currentCategoryId?: string;
  /** What the category is for. */
  subtitle: string;
};

/** Chooses the category of one thing that was bought. */
export function MagicImportSelectCategoryScreen({ onSelect, currentCategoryId, subtitle }: Props) {
  const { goBack } = useNavigation();

  function choose(category: CategoryRow) {
    Keyboard.dismiss();
    // Going back comes before the callback, so that a navigation started by onSelect is not the
    // one that gets popped.
    goBack();
    onSelect(category);
  }

  return (
    <CategoryChooser
      isPurchase
      title="Change category"
      subject={subtitle}
      currentCategoryId={currentCategoryId}
      onChoose={choose}
    />
  );
}
