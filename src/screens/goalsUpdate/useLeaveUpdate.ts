import { layer } from '@/navigation/layer/commands';
import { useNavigation } from '@/navigation/useNavigation';

/** Closes the update: it stands in modals, or on a tab for someone who came by a link. */
export function useLeaveUpdate() {
  const { popToRoot } = useNavigation();
  return () => {
    layer.dismissAllModals();
    popToRoot();
  };
}
