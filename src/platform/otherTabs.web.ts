export function onStorageChangedElsewhere(listener: () => void): void {
  window.addEventListener('storage', listener);
}
