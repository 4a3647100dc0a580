import type { Page } from '@playwright/test';

/** A message of the page to the app around it. */
export interface Message {
  provider: string;
  type: string;
  eventName?: string;
  error?: { errorCode: string } | null;
}

const HEARD = 'heard';

/** Shows an address in a frame, as the app does, and gives the frame and what it has told so far. */
export async function showInFrame(page: Page, url: string) {
  // An address of the server's own without a policy of its own.
  await page.goto('/institution-logos/tidewell');
  await page.evaluate(
    ({ url, heard }) => {
      const messages: unknown[] = [];
      Object.assign(window, { [heard]: messages });
      window.addEventListener('message', ({ data, origin }) => origin === location.origin && messages.push(data));
      const frame = document.createElement('iframe');
      frame.src = url;
      frame.title = 'Bank';
      frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; border: 0';
      document.documentElement.lang = 'en';
      document.body.replaceChildren(frame);
    },
    { url, heard: HEARD },
  );
  return {
    frame: page.frameLocator('iframe'),
    listMessages: () => page.evaluate((heard) => Reflect.get(window, heard) as Message[], HEARD),
  };
}
