/** Whether an address that came from outside may be opened at all. */
export const isWebAddress = (url: unknown): url is string => typeof url === 'string' && /^https?:\/\//i.test(url);

/** For web views: what a page may go to. The library would hand any other scheme to the system. */
export const WEB_ONLY = {
  originWhitelist: ['*'],
  onShouldStartLoadWithRequest: ({ url }: { url: string }) => isWebAddress(url) || url === 'about:blank',
};
