import { showAlert } from '@/platform/alert';
import { onNewBuild } from '@/platform/newBuild';
import { restartApp } from '@/platform/restart';

/** Starts a browser's page anew when the server has been updated and no longer has what the page needs next. */
export function followNewBuilds(hasUnsavedInput: () => boolean) {
  onNewBuild(async () => {
    if (!hasUnsavedInput()) {
      restartApp();
      return new Promise(() => {});
    }
    showAlert('Quorvan has been updated', 'Reload the page to go on. What you have typed and not saved will be lost.', [
      { text: 'Not now', style: 'cancel' },
      { text: 'Reload', onPress: restartApp },
    ]);
  });
}
