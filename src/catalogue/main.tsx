// First, so that the clock and the random generator are in place before any of the app's modules loads.
import { isCaptureMode } from './capture/determinism';

import { registerRootComponent } from 'expo';
import { Fragment } from 'react';
import { App } from '@/app/App';
import { registerFeatures } from '@/app/feature';
import { features } from '@/app/features';
import { persistor, store } from '@/app/store';
import { setDefaultOptions } from '@/navigation/defaultOptions';
import { layer } from '@/navigation/layer/commands';
import { NavigationRoot } from '@/navigation/layer/NavigationRoot';
import { addLayoutProcessors } from '@/navigation/layoutProcessors';
import { getSystemAppearance } from '@/platform/appearance';
import { catalogueLayout } from '@/screens/debug/catalogueLayout';
import { setSystemUiTheme } from '@/state/nonPersistentUi/slice';
import { whenRestored } from '@/state/persistence/persistRoot';
import { getTheme } from '@/state/selectors';
import { addEmoji, loadFonts } from '@/theme/fonts';

/** In capture mode nothing provides flags, so each keeps its default. */
function CatalogueRoot() {
  return (
    <App FlagProvider={isCaptureMode ? Fragment : undefined}>
      <NavigationRoot />
    </App>
  );
}

/** Starts the app with the catalogue as its only root, and without its start-up requests. */
async function showCatalogue() {
  addLayoutProcessors();
  await Promise.all([whenRestored(persistor), loadFonts()]);
  addEmoji();
  store.dispatch(setSystemUiTheme(getSystemAppearance()));
  const theme = getTheme(store.getState());
  setDefaultOptions(theme);
  layer.setRoot(catalogueLayout(theme, { topBar: { visible: false } }));
}

registerFeatures(features);
registerRootComponent(CatalogueRoot);
void showCatalogue();
