import type { RootState } from '../types';

/** True until the device says otherwise, so that a launch never flashes the offline screen. */
export const getIsConnectedToInternet = (state: RootState) => state.netInfo.isConnected !== false;
