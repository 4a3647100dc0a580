import type { MouseEvent } from 'react';

/** A click with one of these keys opens a new tab or window, or saves the page. */
const isForBrowser = (event: MouseEvent) => event.ctrlKey || event.metaKey || event.shiftKey || event.altKey;

export function pageLinkProps(address: string | undefined, open: () => void): object {
  if (address === undefined) return { onPress: open };
  return {
    role: 'link',
    href: address,
    onPress(event: MouseEvent) {
      if (isForBrowser(event)) return;
      event.preventDefault();
      open();
    },
  };
}
