import type { Browser, BrowserContext } from '@playwright/test';

// What Playwright can't do yet in an ordinary Firefox.

interface Session {
  send: (command: string, ...rest: unknown[]) => Promise<unknown>;
}

/** Older ones refuse to choose a page's colours, and then no page opens. */
export function leaveColors(browser: Browser) {
  const { _connection: connection } = browser as unknown as {
    _connection: { toImpl: (object: unknown) => { _browserSession: Session } };
  };
  const session = Object.getPrototypeOf(connection.toImpl(browser)._browserSession) as Session;
  const { send } = session;
  session.send = function (command, ...rest) {
    return command === 'emulation.setMediaFeaturesOverride' ? Promise.resolve({}) : send.call(this, command, ...rest);
  };
}

/** `fill` would set a field's value so that React doesn't notice. */
export const fillAsTyped = (context: BrowserContext) =>
  context.addInitScript(() => {
    const get = () => (text: string) => void document.execCommand('insertText', false, text);
    Object.defineProperty(window, '__pw_bidiInsertText', { get, set: () => {} });
  });
