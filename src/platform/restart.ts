import { reloadAppAsync } from 'expo';

/** Starts the app afresh. Flush the persistor first if the latest state must survive. */
export function restartApp(): void {
  void reloadAppAsync();
}
