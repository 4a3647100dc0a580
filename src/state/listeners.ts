import { createListenerMiddleware, type ListenerEffect, type UnknownAction } from '@reduxjs/toolkit';

import { captureException } from '@/lib/errors/errorService';
import type { AppStateStatus } from '@/platform/appState';

import { appStateChanged, init } from './appState/slice';
import type { AppDispatch, RootState } from './types';
import { login, logout } from './user/slice';

// How a feature joins the store's life without the store knowing it. An effect runs after the reducers, is not waited
// for, and has its failure reported. Each function below gives back one that removes the listener.

type Effect<Action extends UnknownAction = UnknownAction> = ListenerEffect<Action, RootState, AppDispatch>;

const listeners = createListenerMiddleware<RootState, AppDispatch>({ onError: (error) => captureException(error) });

export const listenerMiddleware = listeners.middleware;

/** For any other action or change of state; see Redux Toolkit's listener middleware. */
const { startListening } = listeners;

/** Once for each launch, when the stored state is back. */
export const onAppStart = (effect: Effect) => startListening({ actionCreator: init, effect });

/** Whenever the platform moves the app into `status`; not at launch. */
export const onAppStatus = (status: AppStateStatus, effect: Effect) =>
  startListening({ predicate: (action) => appStateChanged.match(action) && action.payload === status, effect });

export const onLogin = (effect: Effect<ReturnType<typeof login>>) => startListening({ actionCreator: login, effect });

export const onLogout = (effect: Effect) => startListening({ actionCreator: logout, effect });
