/** For what may move the page: a press that is under way would miss its button. Runs once its click has come. */
export function afterPress(act: () => void) {
  if (!document.querySelector(':active')) return act();
  const wait = new AbortController();
  const end = () => {
    wait.abort();
    setTimeout(act);
  };
  // A press that drags a picture or a selected text ends without the other.
  for (const event of ['mouseup', 'dragend']) window.addEventListener(event, end, { signal: wait.signal });
}
