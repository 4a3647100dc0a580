/**
 * Links the tabs of one browser through storage events and a shared channel, neither of which
 * reaches the tab that caused it. Messages wait in a list of the listener's own until the page is
 * visible.
 */
export function onStorageChangedElsewhere(listener: () => void): void {
  window.addEventListener('storage', listener);
}

const channel = new BroadcastChannel('app');

export function tellOtherTabs(message: unknown): void {
  channel.postMessage(message);
}

export function onToldByOtherTab(listener: (messages: unknown[]) => void): void {
  const waiting: unknown[] = [];
  function handOver() {
    // `splice(0)` empties the list as it hands it over, so no message comes twice.
    if (document.visibilityState === 'visible' && waiting.length > 0) listener(waiting.splice(0));
  }
  channel.addEventListener('message', ({ data }) => {
    waiting.push(data);
    handOver();
  });
  document.addEventListener('visibilitychange', handOver);
}
