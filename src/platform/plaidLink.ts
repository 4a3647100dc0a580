import type { LinkEvent, LinkExit } from 'react-native-plaid-link-sdk';

type Metadata = Record<string, unknown>;

export interface PlaidLinkHandlers {
  onSuccess: (success: {
    publicToken: string;
    metadata: { linkSessionId: string; institution?: { id: string; name: string } | null };
  }) => void;
  onExit: (exit: { error?: { errorCode?: string } | null; metadata?: Metadata }) => void;
  onEvent: (event: { eventName: string; metadata?: Metadata }) => void;
}

/** The text is the same record once more. */
const withoutText = ({ metadataJson: _text, ...metadata }: LinkEvent['metadata'] | LinkExit['metadata']) => metadata;

/**
 * Shows Plaid's own linking component, and resolves when it is open, or has failed to. The library is loaded at first use: it
 * throws in a build without its native part.
 */
export async function openPlaidLink(token: string, { onSuccess, onExit, onEvent }: PlaidLinkHandlers): Promise<void> {
  const { createPlaidLinkSession } = await import('react-native-plaid-link-sdk');
  await new Promise<void>((resolve, reject) => {
    createPlaidLinkSession({
      token,
      onSuccess,
      onExit({ error, metadata }) {
        resolve();
        onExit({ error, metadata: withoutText(metadata) });
      },
      onEvent: ({ eventName, metadata }) => onEvent({ eventName, metadata: withoutText(metadata) }),
    })
      .then((session) => session.open())
      .then(resolve, reject);
  });
}
