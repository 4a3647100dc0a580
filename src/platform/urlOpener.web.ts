/** Opens an address in a new tab; rejects when the browser blocks it. */
export function openWithSystem(url: string) {
  // With "noopener" the result is always null, which would hide a blocked pop-up.
  const tab = window.open(url, '_blank');
  if (!tab) return Promise.reject(new Error('The browser blocked the new tab.'));
  tab.opener = null;
  return Promise.resolve();
}

export const openInAppBrowser = openWithSystem;
