/*
 * Makes the launch calls in order: error reporting first, then the features, then the root
 * component. On the web it also starts `initialize`, which on a phone isn't called from here.
 */
import { registerRootComponent } from 'expo';

import { errorHandlers } from '@/lib/errors/errorHandlers';
import { isWeb } from '@/platform/device';
import { holdSplashScreen } from '@/platform/splash';

import { AppRoot } from './App';
import { registerFeatures } from './feature';
import { features } from './features';
import { initialize } from './initialize';
import { StartingRoot } from './StartingRoot';
import { takeWidgetTasks } from './widgetTasks';

errorHandlers.initializeSentry();
holdSplashScreen();
registerFeatures(features);
takeWidgetTasks();
registerRootComponent(isWeb ? AppRoot : StartingRoot);
if (isWeb) void initialize();
