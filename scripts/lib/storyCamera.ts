import type { Browser, Page } from '@playwright/test';

const PHONE = { width: 390, height: 844 };
const STORY_TIMEOUT_MS = 30_000;
const MARGIN = 16;

interface StoryParameters {
  /** "fullScreen": the story opens a sheet or an overlay, which lies outside its frame. */
  capture?: string;
  /** The story has no mocks, or one that never answers, on purpose. */
  unansweredRequests?: boolean;
}

declare global {
  var STORYBOOK_CAPTURE_MODE: boolean;
  /** The catalogue library's own handle on itself. */
  var view: {
    _ready: boolean;
    _idToPrepared: Record<string, { parameters: StoryParameters }>;
    _channel: {
      emit(name: string, ...values: unknown[]): void;
      on(name: string, listener: (...values: never[]) => void): void;
    };
  };
}

/** Runs in the page: shows the story and waits until it has come to rest. */
async function showStory([storyId, timeout]: [string, number]) {
  const { _channel: channel, _idToPrepared: stories } = view;
  const { capture, unansweredRequests } = stories[storyId]?.parameters ?? {};
  const deadline = performance.now() + timeout;
  channel.emit('setCurrentStory', { storyId });
  while (!document.getElementById(`frame-${storyId}`) && performance.now() < deadline) {
    await new Promise(requestAnimationFrame);
  }
  const frame = await new Promise<{ uri: string } | null>((resolve) => {
    channel.on('frameCaptureReady', (request: string, answer: { uri: string } | null) => {
      if (request === storyId) resolve(answer);
    });
    channel.emit('requestFrameCapture', storyId);
    setTimeout(resolve, deadline - performance.now(), null);
  });
  return { selector: frame?.uri, isFullScreen: capture === 'fullScreen', unansweredRequests };
}

/** Runs in the page: how far down the story draws anything. */
function measureContent(frame: Element): number {
  const isDrawn = (element: Element) => {
    const { backgroundColor, backgroundImage, borderBottomWidth } = getComputedStyle(element);
    const hasText = [...element.childNodes].some((node) => node instanceof Text && node.data.trim());
    const isPainted =
      backgroundColor !== 'rgba(0, 0, 0, 0)' || backgroundImage !== 'none' || borderBottomWidth !== '0px';
    return hasText || isPainted || element.matches('svg, img, canvas, input, textarea');
  };
  const boxes = [...frame.querySelectorAll('*')].filter(isDrawn).map((element) => element.getBoundingClientRect());
  const bottom = Math.max(0, ...boxes.filter((box) => box.width > 0 && box.height > 0).map((box) => box.bottom));
  return Math.min(bottom, frame.clientHeight);
}

/** Collects what goes wrong in the page, apart from what follows from a request that nobody answers. */
async function watch(page: Page, url: string) {
  const seen = { errors: [] as string[], requests: [] as string[] };
  const brief = (text: string) => text.replaceAll(/\s+/g, ' ').slice(0, 400);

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
  await page.addInitScript(() => void (globalThis.STORYBOOK_CAPTURE_MODE = true));
  await page.goto(url, { timeout: 300_000 });
  try {
    await page.waitForFunction(() => globalThis.view?._ready, null, { timeout: 60_000 });
  } catch (cause) {
    throw new Error(`The catalogue did not start: ${seen.errors.join('\n')}`, { cause });
  }

  async function photograph(id: string, path: string) {
    seen.errors = [];
    seen.requests = [];
    const story = await page.evaluate(showStory, [id, STORY_TIMEOUT_MS] as [string, number]);
    const hasDialog = (await page.locator('[role=dialog], [role=alertdialog]').count()) > 0;
    const isWindow = story.isFullScreen || hasDialog;
    const frame = story.selector && (await page.$(story.selector));
    const content = frame ? await frame.evaluate(measureContent) : 0;
    if (!frame) seen.errors.push('is not drawn');
    else if (content === 0 && !isWindow) seen.errors.push('stays empty');

    const height = isWindow ? PHONE.height : Math.ceil(content + (content < PHONE.height - MARGIN ? MARGIN : 0));
    if (height > PHONE.height) await page.setViewportSize({ ...PHONE, height });
    await page.screenshot({ path, clip: { x: 0, y: 0, ...PHONE, height }, animations: 'disabled' });
    await page.setViewportSize(PHONE);

    const problems = [...new Set([...seen.errors, ...(story.unansweredRequests ? [] : seen.requests)])];
    return { problems, leavesTraces: isWindow || seen.errors.length > 0 };
  }

  return {
    loadErrors: [...seen.errors],
    listStories: () => page.evaluate(() => Object.keys(view._idToPrepared).sort()),
    photograph,
    close: () => page.context().close(),
  };
}
