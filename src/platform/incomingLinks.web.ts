/** The page's own address is the only link. */
export function readLaunchLink(listener: (url: string) => void) {
  const { href, pathname } = window.location;
  if (pathname !== '/') listener(href);
}

export const onIncomingLink = readLaunchLink;
