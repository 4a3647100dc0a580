type Subject = { householdId: string } | { deviceId: string };

interface Times {
  /** How many of the next requests it applies to: 1 unless given, and `Infinity` until `clear()`. */
  times?: number;
}

interface Refusal {
  message: string;
  code?: string;
  /** The form field that the message belongs under. */
  field?: string;
}

export interface Mail {
  subject: string;
  text: string;
  code?: string;
  link?: string;
}

interface MemberChanges {
  asksForMailedCode?: boolean;
  passwordNeedsReset?: boolean;
  /** Blocks the member's whole household. */
  isBlocked?: boolean;
}

/**
 * Steers what the server does to one household, or to one device while it is signed out. A request's name is its
 * GraphQL operation's, or for REST its method and path, such as "POST /auth/login/".
 */
export function createControls(baseUrl: string, subject: Subject) {
  async function call<Answer = void>(method: string, name: string, body?: object, query = {}): Promise<Answer> {
    const response = await fetch(`${baseUrl}/test/${name}?${new URLSearchParams({ ...subject, ...query })}`, {
      method,
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify(body),
    });
    const text = await response.text();
    if (!response.ok) throw new Error(`The control "${name}" answered ${response.status}: ${text}`);
    return (text ? JSON.parse(text) : undefined) as Answer;
  }

  const intercept = (name: string, effect: object, times = 1) =>
    call('POST', 'interceptions', { name, ...effect, times: Math.min(times, Number.MAX_SAFE_INTEGER) });

  return {
    /** Answers with an HTTP error, which the browser logs. The app sends a failed query twice. */
    fail: (name: string, { times, status = 500 }: Times & { status?: number } = {}) =>
      intercept(name, { status }, times),

    /** Refuses as the server would: in a mutation's `errors`, as a GraphQL error, or with 400. */
    refuse: (name: string, { times, ...refusal }: Refusal & Times) => intercept(name, { refusal }, times),

    delay: (name: string, delayMs: number, { times }: Times = {}) => intercept(name, { delayMs }, times),

    /** Ends every failure, refusal and delay that is still due. */
    clear: () => call('DELETE', 'interceptions'),

    /** The requests so far, oldest first. REST bodies aren't kept. */
    async requests(name?: string) {
      const requests = await call<{ name: string; variables?: Record<string, unknown> }[]>('GET', 'requests');
      return requests.filter((request) => !name || request.name === name);
    },

    setFlag: (name: string, treatment: string, config?: object) => call('POST', 'flags', { name, treatment, config }),

    /** The clock runs on from this moment. */
    setClock: (now: string | Date) => call('POST', 'clock', { now }),

    advanceClock: (advanceMs: number) => call('POST', 'clock', { advanceMs }),

    /** The mails to an address, newest first. */
    mails: (to: string) => call<Mail[]>('GET', 'mails', undefined, { to }),

    changeMember: (email: string, changes: MemberChanges) => call('PATCH', 'members', { email, ...changes }),

    /** What a member's credit report link shows from now on. They get a link if they have none. */
    setCreditReport: (email: string, link: { status: string; errorMessage?: string }) =>
      call('POST', 'credit-reports', { email, ...link }),

    /** Puts so many notifications into a member's centre. */
    fillCentre: (email: string, count: number) => call('POST', 'notifications', { email, count }),

    /** Codes come from `new TOTP({ secret }).generate()`. */
    giveAuthenticator: (email: string) =>
      call<{ secret: string; recoveryCodes: string[] }>('POST', 'authenticators', { email }),
  };
}
