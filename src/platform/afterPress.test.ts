import { afterPress } from './afterPress.web';

const page = { isPressed: false };
const events = new EventTarget();

beforeAll(() => {
  jest.useFakeTimers();
  Object.assign(window, { addEventListener: events.addEventListener.bind(events) });
  Object.assign(globalThis, { document: { querySelector: () => (page.isPressed ? {} : null) } });
});

test.each(['mouseup', 'dragend'])('what may move the page waits for the press to end by a %s, and runs once', (end) => {
  const act = jest.fn();
  page.isPressed = true;
  afterPress(act);
  jest.runAllTimers();
  expect(act).not.toHaveBeenCalled();

  events.dispatchEvent(new Event(end));
  // The click comes right behind.
  expect(act).not.toHaveBeenCalled();
  jest.runAllTimers();
  // A second end must find no listener left, or `act` would run twice.
  events.dispatchEvent(new Event('mouseup'));
  jest.runAllTimers();
  expect(act).toHaveBeenCalledTimes(1);
});

test('without a press it runs at once', () => {
  const act = jest.fn();
  page.isPressed = false;
  afterPress(act);
  expect(act).toHaveBeenCalledTimes(1);
});
