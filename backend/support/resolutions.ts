import { listAccounts } from '../accounts/accounts.ts';
import { canInvertBalance } from '../accounts/editing.ts';
import type { Scope } from '../frame/context.ts';
import type { Row } from '../frame/tables.ts';
import type {
  ContactSupportReason,
  MessageBlockAppearance,
  QueryRecommendedResolutionLinksArgs,
} from '../generated/resolvers.ts';
import { isWorking, loadCredential, needOf, readInstitution } from '../institutions/institutions.ts';

interface Message {
  appearance: MessageBlockAppearance;
  title: string;
  text: string;
}

interface Action {
  text: string;
  /** A path of the app. */
  linkTo: string;
}

interface Resolution {
  message: Message;
  button: Action;
}

const OPEN_INSTITUTIONS = { text: 'Open your institutions', linkTo: 'settings/institutions' };

/** What the member can do without us, whatever the state of their connections. */
const BY_REASON: Partial<Record<ContactSupportReason, Resolution>> = {
  balance_inverted: {
    message: {
      appearance: 'info',
      title: 'You can turn the balance around',
      text: 'Open the account, choose **Edit account** and switch on **Invert balance**.',
    },
    button: { text: 'Open your accounts', linkTo: 'accounts' },
  },
  transactions_duplicated: {
    message: {
      appearance: 'info',
      title: 'You can delete the extra ones',
      text: 'Select them in your transactions and delete them together.',
    },
    button: { text: 'Open your transactions', linkTo: 'transactions' },
  },
  institution_unavailable: {
    message: {
      appearance: 'info',
      title: 'You can follow the account by hand',
      text: 'Add it as a manual account and enter its balance yourself until a connection works.',
    },
    button: { text: 'Open your accounts', linkTo: 'accounts' },
  },
};

const CONNECTION_REASONS: (string | null | undefined)[] = [
  'connection_not_updating',
  'transactions_missing',
  'balance_wrong',
] satisfies ContactSupportReason[];

async function resolveConnection(scope: Scope, credential: Row<'credential'>): Promise<Resolution> {
  const name = (await readInstitution(scope, credential.institutionId))?.name ?? 'This institution';
  if (needOf(credential) === 'newConnection') {
    return {
      message: {
        appearance: 'error',
        title: `${name} is disconnected`,
        text: 'Nothing new arrives until you connect it again.',
      },
      button: OPEN_INSTITUTIONS,
    };
  }
  if (credential.syncDisabledAt) {
    return {
      message: {
        appearance: 'warning',
        title: `Syncing with ${name} is off`,
        text: 'Its accounts keep their last balances and transactions.',
      },
      button: OPEN_INSTITUTIONS,
    };
  }
  if (credential.updateRequired) {
    return {
      message: {
        appearance: 'warning',
        title: `${name} needs you to sign in again`,
        text: 'Reconnect it, and Quorvan catches up on what it missed.',
      },
      button: { text: `Reconnect ${name}`, linkTo: OPEN_INSTITUTIONS.linkTo },
    };
  }
  if (!isWorking(credential)) {
    return {
      message: {
        appearance: 'warning',
        title: `${name} can’t be reached at the moment`,
        text: 'Quorvan keeps trying, and catches up on what it missed.',
      },
      button: OPEN_INSTITUTIONS,
    };
  }
  return {
    message: {
      appearance: 'success',
      title: `${name} reports no problem`,
      text: 'New balances and transactions arrive with a refresh, which you can start in your accounts.',
    },
    button: { text: 'Open your accounts', linkTo: 'accounts' },
  };
}

/** What could help the member before anybody answers. */
export async function recommendResolution(scope: Scope, { reason, credentialId }: QueryRecommendedResolutionLinksArgs) {
  const credential = CONNECTION_REASONS.includes(reason) ? await loadCredential(scope, credentialId) : null;
  let found = credential ? await resolveConnection(scope, credential) : reason && BY_REASON[reason];
  if (reason === 'balance_inverted' && !(await listAccounts(scope)).some(canInvertBalance)) found = undefined;
  return {
    hasResults: Boolean(found),
    messages: found ? [found.message] : [],
    buttons: found ? [{ ...found.button, url: null }] : [],
    links: [],
  };
}
