const ANSWER_TIMEOUT_MS = 3000;

let recover = () => Promise.resolve();
let isPageOutdated = false;

export function onNewBuild(handler: () => Promise<void>) {
  recover = handler;
}

/** The names of the first scripts hold a hash of all that they lead to. */
async function hasNewBuild() {
  const answer = await fetch('/', { cache: 'no-store', signal: AbortSignal.timeout(ANSWER_TIMEOUT_MS) });
  const page = await answer.text();
  const scripts = [...document.querySelectorAll('script[defer]')].map((script) => script.getAttribute('src') ?? '');
  return answer.ok && scripts.some((script) => !page.includes(script));
}

export async function lookForNewBuild() {
  // Without an answer it is the connection.
  isPageOutdated = await hasNewBuild().catch(() => false);
  if (isPageOutdated) await recover();
}

export const isOutdated = () => isPageOutdated;
