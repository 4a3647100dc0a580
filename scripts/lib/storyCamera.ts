import type { Browser, Page } from '@playwright/test';

const PHONE = { width: 390, height: 844 };
const STORY_TIMEOUT_MS = 30_000;
const MARGIN = 16;
/** A log's "%s", and the address in each line of a stack. */
const FORMATS_AND_SOURCES = /%[os]\s|\(http\S+\)/g;

/** The browser otherwise redraws only what has changed, and round edges then depend on the order in which things came. */
export const BROWSER_FLAGS = ['--disable-partial-raster'];

interface StoryParameters {
  /** "fullScreen": the story opens a sheet or an overlay, which lies outside its frame. */
  capture?: string;
  /** The story has no mocks, or one that never answers, on purpose. */
  unansweredRequests?: boolean;
  /** False: the story never comes to rest, so its pictures are not compared. */
  visualDiff?: boolean;
}

declare global {
  var STORYBOOK_CAPTURE_MODE: boolean;
  /** The catalogue library's own handle on itself. */
  var view: {
    _ready: boolean;
    _idToPrepared: Record<string, { parameters: StoryParameters }>;
    _channel: {
      emit(name: string, ...values: unknown[]): void;
      once(name: string, listener: (...values: never[]) => void): void;
    };
  };
}

/** Runs in the page: shows the story and gives its parameters. */
function showStory(storyId: string): StoryParameters {
  const { capture, unansweredRequests, visualDiff } = view._idToPrepared[storyId]?.parameters ?? {};
  view._channel.emit('setCurrentStory', { storyId });
  return { capture, unansweredRequests, visualDiff };
}

/** Runs in the page: waits until the story is drawn and has come to rest, and gives its frame's selector. */
async function findFrame([storyId, timeout]: [string, number]) {
  const deadline = performance.now() + timeout;
  while (!document.getElementById(`frame-${storyId}`)) {
    if (performance.now() > deadline) return undefined;
    await new Promise(requestAnimationFrame);
  }
  return new Promise<string | undefined>((resolve) => {
    view._channel.once('frameCaptureReady', (_: string, answer: { uri: string } | null) => resolve(answer?.uri));
    view._channel.emit('requestFrameCapture', storyId);
    setTimeout(resolve, timeout, undefined);
  });
}

/** Runs in the page: how far down the story draws anything, with a margin under what is not a backdrop. */
function measureContent(frame: Element, margin: number): number {
  // The box around something that turns grows and shrinks.
  for (const animation of document.getAnimations()) {
    if (animation.effect?.getComputedTiming().endTime === Infinity) animation.cancel();
  }
  const isDrawn = (element: Element) => {
    const { backgroundColor, backgroundImage, borderBottomWidth } = getComputedStyle(element);
    const hasText = [...element.childNodes].some((node) => node instanceof Text && node.data.trim());
    const isPainted =
      backgroundColor !== 'rgba(0, 0, 0, 0)' || backgroundImage !== 'none' || borderBottomWidth !== '0px';
    return hasText || isPainted || element.matches('svg, img, canvas, input, textarea');
  };
  const boxes = [...frame.querySelectorAll('*')].filter(isDrawn).map((element) => element.getBoundingClientRect());
  const bottoms = boxes
    .filter(({ width, height }) => width > 0 && height > 0)
    .map(({ width, height, bottom }) => (width >= frame.clientWidth && height > margin ? bottom : bottom + margin));
  return Math.ceil(Math.min(Math.max(0, ...bottoms), frame.clientHeight));
}

/** Collects what goes wrong in the page, apart from what follows from a request that nobody answers. */
async function watch(page: Page, url: string) {
  const seen = { errors: [] as string[], requests: [] as string[] };
  const brief = (text: string) => text.replaceAll(FORMATS_AND_SOURCES, '').replaceAll(/\s+/g, ' ').slice(0, 400);

  page.on('pageerror', (error) => seen.errors.push(`throws ${brief(error.stack ?? error.message)}`));
  page.on('console', (message) => {
    const text = message.text();
    if (text.includes('No more mocked responses')) seen.requests.push(brief(text));
    else if (message.type() === 'error' && !text.includes('net::ERR_FAILED')) seen.errors.push(`logs ${brief(text)}`);
  });
  await page.routeWebSocket(/./, () => {});
  await page.route(/./, (route) => {
    const request = route.request();
    const isCode = /\.(bundle|js|map)(\?|$)|\/(assets|symbolicate)\b/.test(request.url());
    const isData = ['fetch', 'xhr', 'eventsource'].includes(request.resourceType()) && !isCode;
    if (request.url().startsWith(url) && !isData) return route.continue();
    seen.requests.push(brief(`sends ${request.url()} ${request.postData()?.slice(0, 80) ?? ''}`));
    return route.abort();
  });
  return seen;
}

/** Gives a wait for the code, fonts and pictures that the page is fetching. It tells whether there were any since the last. */
function watchLoads(page: Page) {
  const loads: Promise<unknown>[] = [];
  page.on('request', (request) =>
    loads.push(
      request
        .response()
        .then((response) => response?.finished())
        .catch(() => {}),
    ),
  );
  return async () => (await Promise.all(loads.splice(0))).length > 0;
}

/** Opens the catalogue in capture mode, in a browser context of its own. */
export async function openCatalogue(browser: Browser, url: string, colorScheme: 'light' | 'dark') {
  const page = await browser.newPage({
    viewport: PHONE,
    colorScheme,
    locale: 'en-US',
    timezoneId: 'UTC',
    reducedMotion: 'reduce',
  });
  const seen = await watch(page, url);
  const finishLoads = watchLoads(page);
  await page.addInitScript(() => void (globalThis.STORYBOOK_CAPTURE_MODE = true));
  await page.goto(url, { timeout: 300_000 });
  try {
    await page.waitForFunction(() => globalThis.view?._ready, null, { timeout: 60_000 });
  } catch (cause) {
    throw new Error(`The catalogue did not start: ${seen.errors.join('\n')}`, { cause });
  }

  /** A story that waits for a file looks as if it were at rest, so it is asked again once the file has come. */
  async function waitForRest(id: string, triesLeft = 5): Promise<string | undefined> {
    const selector = await page.evaluate(findFrame, [id, STORY_TIMEOUT_MS] as [string, number]);
    return selector && triesLeft > 0 && (await finishLoads()) ? waitForRest(id, triesLeft - 1) : selector;
  }

  async function photograph(id: string) {
    seen.errors = [];
    seen.requests = [];
    const story = await page.evaluate(showStory, id);
    const selector = await waitForRest(id);
    const hasDialog = (await page.locator('[role=dialog], [role=alertdialog]').count()) > 0;
    const isWindow = story.capture === 'fullScreen' || hasDialog;
    const frame = selector && (await page.$(selector));
    const content = frame ? await frame.evaluate(measureContent, MARGIN) : 0;
    if (!frame) seen.errors.push('is not drawn');
    else if (content === 0 && !isWindow) seen.errors.push('stays empty');

    const height = isWindow ? PHONE.height : Math.max(content, MARGIN);
    if (height > PHONE.height) await page.setViewportSize({ ...PHONE, height });
    const picture = await page.screenshot({ clip: { x: 0, y: 0, ...PHONE, height }, animations: 'disabled' });
    await page.setViewportSize(PHONE);

    const problems = [...new Set([...seen.errors, ...(story.unansweredRequests ? [] : seen.requests)])];
    return { picture, isStill: story.visualDiff !== false, problems, leavesTraces: isWindow || seen.errors.length > 0 };
  }

  return {
    loadErrors: [...seen.errors],
    listStories: () => page.evaluate(() => Object.keys(view._idToPrepared).sort()),
    photograph,
    close: () => page.context().close(),
  };
}
