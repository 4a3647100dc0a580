// Stands bare event targets in for the page and the channel, and sends messages before and after
// the page comes into sight. Both must be global before the import, because the module opens its
// channel as it loads.
test('a tab that is out of sight hears what others have told once it is back', async () => {
  const channel = new EventTarget();
  const page = Object.assign(new EventTarget(), { visibilityState: 'hidden' });
  Object.assign(globalThis, { document: page, BroadcastChannel: jest.fn(() => channel) });
  const { onToldByOtherTab } = await import('./otherTabs.web');
  const listener = jest.fn();
  onToldByOtherTab(listener);
  const tell = (data: string) => channel.dispatchEvent(Object.assign(new Event('message'), { data }));

  tell('first');
  tell('second');
  expect(listener).not.toHaveBeenCalled();
  page.visibilityState = 'visible';
  page.dispatchEvent(new Event('visibilitychange'));
  tell('third');
  // The two that waited arrive in one call, in order, and aren't repeated with the third.
  expect(listener.mock.calls).toEqual([[['first', 'second']], [['third']]]);
});
