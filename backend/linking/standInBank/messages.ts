/**
 * Writes the messages with which a provider's page tells the app about a visit: opening, a
 * problem, leaving and success. There is one `Voice` for each provider, and `voiceOf` picks it and
 * puts the provider's lower-case name on every message. The functions only build arrays from a
 * `Visitor` and send nothing, so messages can be written before the step they belong to happens.
 * The order within an array matters, because the page's script sends them one after the other.
 */
export type PageProvider = 'PLAID' | 'FINICITY' | 'MX';

/** What can go wrong on the page when a person tries it. */
export type Problem = 'wrongPassword' | 'bankIsDown';

/**
 * Without an `institution`, the person is still at the search, and each voice words its messages
 * accordingly.
 */
export interface Visitor {
  sessionId: string;
  institution?: { name: string; providerId: string };
  /** The institution was chosen on the page, which has been open for a while then. */
  hasSearched: boolean;
  /**
   * Only Finicity's `route` message tells of this.
   */
  isRepair: boolean;
}

interface LinkedAccount {
  id: string;
  name: string;
  mask: string;
  type: string;
  subtype: string;
}

type Message = Record<string, unknown>;

/** What a provider's page tells the app at each step, in that provider's own terms. */
interface Voice {
  onOpen: (visitor: Visitor) => Message[];
  onProblem: (visitor: Visitor, problem: Problem) => Message[];
  /** The person left, after a problem or without one. */
  onLeave: (visitor: Visitor, problem?: Problem) => Message[];
  /**
   * Only Plaid's voice passes on the accounts and the token; Finicity and MX report success with
   * the session alone.
   */
  onFinish: (visitor: Visitor, accounts: LinkedAccount[], publicToken: string) => Message[];
}

/**
 * The same entry goes into the `ERROR` event and, if the person then leaves, into the `error` of
 * the `exit` message, so both tell the same story.
 */
const PLAID_ERRORS = {
  wrongPassword: {
    errorType: 'ITEM_ERROR',
    errorCode: 'INVALID_CREDENTIALS',
    errorMessage: 'the credentials were not correct',
    displayMessage: 'The username or the password was wrong.',
  },
  bankIsDown: {
    errorType: 'INSTITUTION_ERROR',
    errorCode: 'INSTITUTION_DOWN',
    errorMessage: 'this institution is not currently responding to this request',
    displayMessage: 'This institution does not answer at the moment.',
  },
} as const;

const plaidInstitution = ({ institution }: Visitor) =>
  institution ? { id: institution.providerId, name: institution.name } : null;

/**
 * `more` is spread last, so its keys would replace the common ones of the same name.
 */
function plaidEvent(visitor: Visitor, eventName: string, more: Message = {}): Message {
  const { sessionId: linkSessionId, institution } = visitor;
  return {
    type: 'event',
    eventName,
    metadata: { linkSessionId, institutionId: institution?.providerId, institutionName: institution?.name, ...more },
  };
}

const plaid: Voice = {
  // An institution known from the start gives `OPEN`, `SELECT_INSTITUTION` and `TRANSITION_VIEW`.
  // Where it is still to be chosen, the first page gives `OPEN` and `TRANSITION_VIEW`, and the
  // page after the choice gives `SELECT_INSTITUTION` and `TRANSITION_VIEW`. The two pages together
  // thus announce `OPEN` once.
  onOpen: (visitor) => [
    ...(visitor.hasSearched ? [] : [plaidEvent(visitor, 'OPEN')]),
    ...(visitor.institution ? [plaidEvent(visitor, 'SELECT_INSTITUTION')] : []),
    plaidEvent(visitor, 'TRANSITION_VIEW', { viewName: visitor.institution ? 'SELECT_ACCOUNT' : 'SELECT_INSTITUTION' }),
  ],
  onProblem: (visitor, problem) => [
    plaidEvent(visitor, 'SUBMIT_CREDENTIALS'),
    plaidEvent(visitor, 'ERROR', PLAID_ERRORS[problem]),
  ],
  onLeave(visitor, problem) {
    // The status follows from how far the person got, not from the problem, which is told in
    // `error` alone.
    const status = visitor.institution ? 'requires_account_selection' : 'institution_not_found';
    const { sessionId: linkSessionId } = visitor;
    return [
      plaidEvent(visitor, 'EXIT', { exitStatus: status }),
      {
        type: 'exit',
        error: problem ? PLAID_ERRORS[problem] : null,
        metadata: { status, institution: plaidInstitution(visitor), linkSessionId },
      },
    ];
  },
  onFinish(visitor, accounts, publicToken) {
    const { sessionId, institution } = visitor;
    // The same facts once more as a JSON string with snake_case keys. A missing institution drops
    // out of this string, while `metadata` beside it says `null`.
    const metadataJson = JSON.stringify({
      public_token: publicToken,
      link_session_id: sessionId,
      institution: institution && { institution_id: institution.providerId, name: institution.name },
      accounts,
    });
    return [
      plaidEvent(visitor, 'HANDOFF'),
      {
        type: 'success',
        publicToken,
        metadata: { institution: plaidInstitution(visitor), accounts, linkSessionId: sessionId, metadataJson },
      },
    ];
  },
};

const finicityEvent = (type: string, data: Message = {}): Message => ({ type, data });

const FINICITY_CODES = { wrongPassword: 103, bankIsDown: 185 };

/**
 * Finicity's messages never name the institution; they only tell which screen is open.
 */
const finicity: Voice = {
  onOpen: ({ sessionId, institution, hasSearched, isRepair }) => [
    ...(hasSearched ? [] : [finicityEvent('load')]),
    finicityEvent('route', { sessionId, screen: institution ? 'Accounts' : 'Search', isFix: isRepair }),
  ],
  onProblem: ({ sessionId }, problem) => [
    finicityEvent('user', {
      sessionId,
      action: 'SignInAttempt',
      success: false,
      errorCode: FINICITY_CODES[problem],
    }),
  ],
  // Leaving after a problem repeats the code that the failed sign-in had.
  onLeave: ({ sessionId }, problem) => [
    finicityEvent('cancel', { sessionId, code: problem ? FINICITY_CODES[problem] : 100, reason: 'The user left.' }),
  ],
  onFinish: ({ sessionId }) => [
    finicityEvent('user', { sessionId, action: 'SubmitAccounts', success: true }),
    finicityEvent('done', { sessionId, code: 200, reason: 'complete' }),
  ],
};

/**
 * The prefix is added here, so `mxEvent('load')` has the type `mx/load`.
 */
const mxEvent = (type: string, metadata: Message = {}): Message => ({ type: `mx/${type}`, metadata });

const mx: Voice = {
  // A first page without an institution gives the two loading messages, and a page after a search
  // gives only the selected institution.
  onOpen: ({ sessionId, institution, hasSearched }) => [
    ...(hasSearched ? [] : [mxEvent('load'), mxEvent('connect/loaded', { session_guid: sessionId })]),
    ...(institution
      ? [mxEvent('connect/selectedInstitution', { name: institution.name, code: institution.providerId })]
      : []),
  ],
  // A wrong password takes two messages, the attempt and its denial. The other problem takes one,
  // because no member came to be.
  onProblem: ({ sessionId, institution }, problem) =>
    problem === 'wrongPassword'
      ? [
          mxEvent('connect/enterCredentials', { session_guid: sessionId, institution: institution?.providerId }),
          mxEvent('connect/memberError', { session_guid: sessionId, member: { connection_status: 'DENIED' } }),
        ]
      : [mxEvent('connect/createMemberError', { session_guid: sessionId, institution_code: institution?.providerId })],
  // The widget has no word of its own for this; the app around it closes it.
  onLeave: ({ sessionId }) => [mxEvent('connect/stepChange', { session_guid: sessionId, current: 'closed' })],
  onFinish: ({ sessionId }) => [mxEvent('connect/memberConnected', { session_guid: sessionId })],
};

const VOICES = { PLAID: plaid, FINICITY: finicity, MX: mx };

export function voiceOf(provider: PageProvider): Voice {
  const voice = VOICES[provider];
  // The name comes first in each object, so a message with a `provider` of its own would keep it;
  // none here has one. For MX, the result begins like `{ provider: 'mx', type: 'mx/load' }`.
  const sign = (messages: Message[]) => messages.map((message) => ({ provider: provider.toLowerCase(), ...message }));
  return {
    onOpen: (visitor) => sign(voice.onOpen(visitor)),
    onProblem: (visitor, problem) => sign(voice.onProblem(visitor, problem)),
    onLeave: (visitor, problem) => sign(voice.onLeave(visitor, problem)),
    onFinish: (visitor, accounts, publicToken) => sign(voice.onFinish(visitor, accounts, publicToken)),
  };
}
