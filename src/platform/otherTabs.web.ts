export function onStorageChangedElsewhere(listener: () => void): void {
  window.addEventListener('storage', listener);
}

const channel = new BroadcastChannel('app');

export function tellOtherTabs(message: unknown): void {
  channel.postMessage(message);
}

export function onToldByOtherTab(listener: (message: unknown) => void): void {
  channel.addEventListener('message', ({ data }) => {
    if (document.visibilityState === 'visible') listener(data);
  });
}
