/**
 * Reads the values anew at each call, so `url` follows navigation.
 */
export const readPageFacts = (): Record<string, string> => ({
  userAgent: navigator.userAgent,
  url: window.location.href,
  referrer: document.referrer,
  screenResolution: `${window.screen.width}x${window.screen.height}`,
});
