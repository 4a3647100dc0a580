type Field = HTMLInputElement | HTMLTextAreaElement;

/** A search is soon typed again, and would stay in its list for ever. */
const FIELDS = 'textarea, input:not([type="search"], [role="searchbox"])';

export function followTyping() {
  let edited: Field[] = [];
  const forgetClosed = () => (edited = edited.filter(({ isConnected, value }) => isConnected && value));

  window.addEventListener('input', ({ target }) => {
    if (target instanceof Element && target.matches(FIELDS)) edited = [...forgetClosed(), target as Field];
  });
  return () => forgetClosed().length > 0;
}
