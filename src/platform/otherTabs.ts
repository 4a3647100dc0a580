/** Calls back when another browser tab has changed the storage. On a phone the app has it to itself. */
export function onStorageChangedElsewhere(_listener: () => void): void {}
