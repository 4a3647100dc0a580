import { useNavigation } from '@/navigation/useNavigation';
import { useTheme } from '@/theme/useTheme';
import { UpsertTagScreenRoute } from './routes';
import { getRandomTagColor } from './tags';

export type AfterSaveTag = () => unknown;

/** Gives a function that opens the editor on a new tag of a random colour. */
export function useAddTag(afterSave?: AfterSaveTag) {
  const { showModal } = useNavigation();
  const theme = useTheme();
  return (name = '') => showModal(UpsertTagScreenRoute, { item: { name, color: getRandomTagColor(theme) }, afterSave });
}
