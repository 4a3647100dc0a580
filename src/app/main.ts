import { registerRootComponent } from 'expo';

import { errorHandlers } from '@/lib/errors/errorHandlers';
import { isAndroid } from '@/platform/device';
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
// Android loads all this to draw a widget, too, and then there is nothing to start.
registerRootComponent(isAndroid ? StartingRoot : AppRoot);
if (!isAndroid) void initialize();
