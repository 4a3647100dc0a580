/** For what may move the page: a press that is under way would miss its button. Runs once its click has come. */
export function afterPress(act: () => void) {
  if (document.querySelector(':active')) window.addEventListener('mouseup', () => setTimeout(act), { once: true });
  else act();
}
