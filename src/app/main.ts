import { registerRootComponent } from 'expo';

import { errorHandlers } from '@/lib/errors/errorHandlers';
import { holdSplashScreen } from '@/platform/splash';

import { AppRoot } from './App';
import { registerFeatures } from './feature';
import { features } from './features';
import { initialize } from './initialize';

errorHandlers.initializeSentry();
holdSplashScreen();
registerFeatures(features);
registerRootComponent(AppRoot);
void initialize();
