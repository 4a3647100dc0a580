import { createReducer } from '@reduxjs/toolkit';

import { randomUUID } from '@/platform/uuid';

interface ClientState {
  /** Seeds the device's id at the first launch; from then on the id has a stored key of its own. */
  deviceUUID: string;
}

const INITIAL_STATE: ClientState = { deviceUUID: randomUUID() };

export const clientReducer = createReducer(INITIAL_STATE, () => {});
