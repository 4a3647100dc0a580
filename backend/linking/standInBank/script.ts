/**
 * Sends what the server wrote for each step to the app around the page: a frame's parent, a phone's web view, or, where
 * the page stands in a window of its own, the address to return to.
 */
export const SCRIPT = `
  const visit = JSON.parse(document.querySelector('[data-visit]').dataset.visit);
  const heading = document.querySelector('h1');
  const form = document.querySelector('form[data-finish]');
  const submit = form?.querySelector('.submit');
  const label = submit?.textContent;
  let leaving = visit.leaving;

  function send(messages) {
    if (window.ReactNativeWebView) {
      for (const message of messages) window.ReactNativeWebView.postMessage(JSON.stringify(message));
    } else if (window.parent !== window) {
      for (const message of messages) window.parent.postMessage(message, visit.app);
    } else {
      const address = messages.at(-1)?.url;
      if (address) window.location.assign(address);
      return Boolean(address);
    }
    return true;
  }

  function show(name) {
    for (const section of document.querySelectorAll('section')) section.hidden = section.dataset.view !== name;
    const shown = document.querySelector('section[data-view="' + name + '"]');
    if (!shown) return;
    heading.textContent = shown.dataset.title;
    heading.focus();
    window.scrollTo(0, 0);
  }

  function leave() {
    if (!send(leaving)) show('left');
  }

  function countTicked() {
    if (!form || !visit.isChoice) return;
    const count = form.querySelectorAll('input:checked').length;
    submit.disabled = count === 0;
    submit.textContent = count === 0 ? 'Choose an account' : 'Connect ' + count + (count === 1 ? ' account' : ' accounts');
  }

  heading.tabIndex = -1;
  for (const button of document.querySelectorAll('[data-leave]')) button.addEventListener('click', leave);
  for (const button of document.querySelectorAll('[data-problem]')) {
    button.addEventListener('click', () => {
      const problem = visit.problems[button.dataset.problem];
      if (problem.messages.length > 0) send(problem.messages);
      leaving = problem.leaving;
      show(button.dataset.problem);
    });
  }
  for (const button of document.querySelectorAll('[data-retry]')) {
    button.addEventListener('click', () => {
      leaving = visit.leaving;
      show('start');
    });
  }

  form?.addEventListener('change', countTicked);
  form?.addEventListener('submit', async (event) => {
    event.preventDefault();
    const alert = form.querySelector('[role=alert]');
    alert.textContent = '';
    submit.disabled = true;
    submit.textContent = 'Connecting…';
    const accounts = [...form.querySelectorAll('input:checked')].map((input) => input.value);
    try {
      const body = JSON.stringify({ ...visit.answer, accounts });
      const headers = { 'content-type': 'application/json' };
      const response = await fetch(form.dataset.finish, { method: 'POST', headers, body });
      const answer = await response.json();
      if (!response.ok) throw new Error(answer.detail);
      for (const button of document.querySelectorAll('.close')) button.hidden = true;
      show('done');
      send(answer.messages);
    } catch (error) {
      alert.textContent = (error instanceof TypeError ? '' : error.message) || 'This did not work. Please try again.';
      submit.disabled = false;
      submit.textContent = label;
      countTicked();
    }
  });

  const search = document.querySelector('.search');
  search?.addEventListener('input', () => {
    const text = search.value.trim().toLowerCase();
    let matches = 0;
    for (const item of document.querySelectorAll('.list li')) {
      item.hidden = !item.textContent.toLowerCase().includes(text);
      if (!item.hidden) matches += 1;
    }
    document.querySelector('.none').hidden = matches > 0;
  });

  countTicked();
  if (visit.opening.length > 0 && (window.ReactNativeWebView || window.parent !== window)) send(visit.opening);
`;
