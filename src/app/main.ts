import { registerRootComponent } from 'expo';

import { errorHandlers } from '@/lib/errors/errorHandlers';
import { holdSplashScreen } from '@/platform/splash';

import { AppRoot } from './App';
import './features';
import { initialize } from './initialize';

errorHandlers.initializeSentry();
holdSplashScreen();
registerRootComponent(AppRoot);
void initialize();
