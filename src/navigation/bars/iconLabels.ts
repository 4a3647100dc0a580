import { startCase } from 'es-toolkit';
import type { IconName } from '@/components/kit/media/Icon';

const MEANINGS: Partial<Record<IconName, string>> = {
  'arrow-left': 'Back',
  bell: 'Notifications',
  check: 'Done',
  'edit-2': 'Edit',
  filter: 'Filters',
  'help-circle': 'Help',
  'more-horizontal': 'More options',
  plus: 'Add',
  'refresh-cw': 'Refresh',
  trash: 'Delete',
  'trash-2': 'Delete',
  x: 'Close',
};

/** What a screen reader says for a top-bar icon that was given no label. */
export const getIconLabel = (icon: IconName) => MEANINGS[icon] ?? startCase(icon);
