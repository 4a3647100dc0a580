/** The page's own address is the only link. It is taken out of the history at once, since it may hold a token. */
export function onIncomingLink(listener: (url: string) => void) {
  const { href, pathname } = window.location;
  if (pathname === '/') return;
  history.replaceState(null, '', '/');
  listener(href);
}
