/*
 * Shows a short explanation in a slide-over, with a link to the budget settings. The close button
 * dismisses the modal, while the link calls showModal with the settings route and does not dismiss
 * this one first. Both actions come from the same navigation hook, and the component holds no
 * state of its own.
 */
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Icon } from '@/components/kit/media/Icon';
import { SlideOverModal } from '@/components/kit/overlays/SlideOverModal';
import { QelPressable } from '@/components/qel/QelPressable';
import { QelText } from '@/components/qel/QelText';
import { QelView } from '@/components/qel/QelView';
import { NavButton } from '@/navigation/bars/NavButton';
import { useNavigation } from '@/navigation/useNavigation';
import { BudgetSettingsScreenRoute } from '../routes';

/** Says where the switch for future months takes its first position from. */
export function BudgetChangesInfoModal() {
  const { dismissModal, showModal } = useNavigation();
  // Added as a margin below the content, so that the link stays clear of the home indicator on
  // devices that have one.
  const { bottom } = useSafeAreaInsets();
  return (
    <SlideOverModal
      title="Budget changes info"
      headerRight={<NavButton icon="x" color="content.primary" onPress={() => dismissModal()} />}
    >
      <QelView className="gap-sm p-xl" style={{ marginBottom: bottom }}>
        <QelText>You can edit the default behavior for how all budget changes are applied.</QelText>
        <QelPressable
          useMinimumArea
          className="flex-row items-center gap-2xs self-start active:opacity-60"
          onPress={() => showModal(BudgetSettingsScreenRoute)}
        >
          <QelText color="link" weight="medium">
            Edit budget settings
          </QelText>
          <Icon name="chevron-right" size={16} color="content.link" />
        </QelPressable>
      </QelView>
    </SlideOverModal>
  );
}
