import type { Page } from '@playwright/test';
import type { App } from '../support/fixtures.ts';
import type { Server } from '../support/server.ts';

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

/** Asks for the address of Plaid's page at an institution, or at none yet. */
export async function openPlaid(app: App, plaidInstitutionId: string | null = null) {
  const { result } = await app.graphql<{ result: { linkToken: string } }>(
    'mutation ($id: String) { result: createPlaidLinkToken(plaidInstitutionId: $id) { linkToken } }',
    { id: plaidInstitutionId },
  );
  return { token: result.linkToken, path: `/stand-in-bank/plaid?token=${result.linkToken}` };
}

/** Connects accounts of the first institution without a browser. Gives what the app then exchanges for them. */
export async function connectAtPlaid(app: App, server: Server, accounts: string[]) {
  const { token } = await openPlaid(app);
  const response = await fetch(`${server.url}/stand-in-bank/plaid`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ token, institutionId: 'tidewell', accounts }),
  });
  const { messages } = (await response.json()) as { messages: { metadata: { metadataJson?: string } }[] };
  const answer = JSON.parse(messages.at(-1)?.metadata.metadataJson ?? '') as {
    public_token: string;
    link_session_id: string;
    institution: { institution_id: string; name: string };
  };
  return {
    publicToken: answer.public_token,
    plaidInstitutionId: answer.institution.institution_id,
    plaidInstitutionName: answer.institution.name,
    linkSessionId: answer.link_session_id,
  };
}
