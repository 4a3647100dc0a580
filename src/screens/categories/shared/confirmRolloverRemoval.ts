import { showAlert } from '@/platform/alert';

/** Resolves to whether the person wants to lose the rollovers. */
export const confirmRolloverRemoval = (owner = 'this category') =>
  new Promise<boolean>((answer) =>
    showAlert(
      'Delete Rollover',
      `Turning off rollovers for ${owner} will remove all historical and future rollovers from your plan`,
      [
        { text: 'Cancel', style: 'cancel', onPress: () => answer(false) },
        { text: 'Delete', style: 'destructive', onPress: () => answer(true) },
      ],
      { onDismiss: () => answer(false) },
    ),
  );
