export type SentRequest = { url: string; method?: string; headers: Record<string, string>; body?: string };

type StubAnswer = { status?: number; body?: unknown };

/** Answers every `fetch` with `answer`, which throws for a lost connection. Gives the list that the requests go into. */
export function stubFetch(answer: (request: SentRequest) => StubAnswer | Promise<StubAnswer>): SentRequest[] {
  const requests: SentRequest[] = [];
  globalThis.fetch = async (url, { method, headers, body } = {}) => {
    const request = { url, method, headers, body } as SentRequest;
    requests.push(request);
    const { status = 200, body: content = {} } = await answer(request);
    return {
      status,
      headers: new Headers({ 'content-type': 'application/json' }),
      text: () => Promise.resolve(JSON.stringify(content)),
    } as Response;
  };
  return requests;
}
