const MAX_RECORDED_REQUESTS = 1000;

/** Whom a control acts on: a household, or a device while it is signed out. */
interface Subject {
  householdId?: string;
  deviceId?: string;
}

/** What happens to the next requests of a name: a GraphQL operation's, or for REST such as "POST /auth/login/". */
interface Interception {
  name: string;
  times: number;
  delayMs?: number;
  /** Answer with this HTTP status without running the request. */
  status?: number;
  refusal?: { message: string; code?: string; field?: string };
}

export interface RecordedRequest {
  name: string;
  variables?: unknown;
}

interface SubjectState {
  clockOffsetMs: number;
  interceptions: Interception[];
  requests: RecordedRequest[];
}

export type Controls = ReturnType<typeof createControls>;

/** The clock and the interceptions that tests steer. Switched off, it tells the real time and remembers nothing. */
export function createControls(isEnabled: boolean) {
  const states = new Map<string, SubjectState>();

  function stateOf({ householdId, deviceId }: Subject): SubjectState {
    const key = householdId ? `household ${householdId}` : deviceId && `device ${deviceId}`;
    const state = (key && states.get(key)) || { clockOffsetMs: 0, interceptions: [], requests: [] };
    if (isEnabled && key) states.set(key, state);
    return state;
  }

  return {
    now: (subject: Subject) => new Date(Date.now() + stateOf(subject).clockOffsetMs),

    /** The clock runs on from the given moment. */
    setClock(subject: Subject, moment: Date) {
      stateOf(subject).clockOffsetMs = moment.getTime() - Date.now();
    },

    intercept(subject: Subject, interception: Interception) {
      stateOf(subject).interceptions.push(interception);
    },

    clearInterceptions(subject: Subject) {
      stateOf(subject).interceptions = [];
    },

    listRequests: (subject: Subject) => stateOf(subject).requests,

    /** Records a request and gives the interception that applies to it, if one does. */
    admit(subject: Subject, request: RecordedRequest) {
      const { requests, interceptions } = stateOf(subject);
      if (requests.push(request) > MAX_RECORDED_REQUESTS) requests.shift();
      const interception = interceptions.find(({ name, times }) => name === request.name && times > 0);
      if (interception) interception.times -= 1;
      return interception;
    },
  };
}
