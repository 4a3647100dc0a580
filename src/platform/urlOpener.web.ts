/** Opens an address in a new tab; rejects when the browser blocks it. */
export async function openWithSystem(url: string) {
  // With "noopener" the result is always null, which would hide a blocked pop-up.
  const tab = window.open(url, '_blank');
  if (!tab) throw new Error('The browser blocked the new tab.');
  tab.opener = null;
}

export const openInAppBrowser = openWithSystem;
