/** Calls back when another browser tab has changed the storage. On a phone the app has it to itself. */
export function onStorageChangedElsewhere(_listener: () => void): void {}

/** Sends a message to the app in other browser tabs. */
export function tellOtherTabs(_message: unknown): void {}

/** Calls back with what other tabs have sent, as soon as this one is in sight. */
export function onToldByOtherTab(_listener: (messages: unknown[]) => void): void {}
