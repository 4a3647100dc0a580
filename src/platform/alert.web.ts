import './alert.css';
import { pull, remove } from 'es-toolkit';
import type { AlertButton, AlertOptions, ShowAlert } from './alertTypes';
import { ignoreSecondClick } from './cancelPress';

type Alert = { title: string; message?: string; buttons: AlertButton[]; options: AlertOptions };

/** Labels up to this length fit side by side. */
const MAX_INLINE_LABEL_LENGTH = 15;

/** The first one is on screen, the others wait their turn. */
const queue: Alert[] = [];

/** While something covers the app, only its own alerts have a turn. */
let areHeld = false;
const getNext = () => queue.find(({ options }) => !areHeld || options.isAboveCover);

/**
 * Shows an alert as a modal `<dialog>` outside the React tree, so it outlives screens and changes
 * of root, and the browser keeps the page behind it inert.
 */
export const showAlert: ShowAlert = (title, message, buttons, options = {}) => {
  const alert = { title, message, buttons: buttons?.length ? buttons : [{ text: 'OK' }], options };
  // Ten requests that fail together say so once.
  const isRepeat = queue.some((other) => other.title === title && other.message === message);
  if (isRepeat && !options.onDismiss && alert.buttons.every(({ onPress }) => !onPress)) return;

  queue.push(alert);
  if (getNext() === alert) present(alert);
};

/** Takes back the alerts shown so far, as if they had been dismissed. */
export function withdrawAlerts() {
  const withdrawn = queue.splice(0);
  removeDialog();
  withdrawn.forEach(dismiss);
}

/** Keeps alerts back while something covers the app, also the open one. The cover's own go with it. */
export function holdAlerts(hold: boolean) {
  areHeld = hold;
  removeDialog();
  remove(queue, ({ options }) => options.isAboveCover === true).forEach(dismiss);
  presentNext();
}

const dismiss = ({ buttons, options }: Alert) =>
  (buttons.find(({ style }) => style === 'cancel')?.onPress ?? options.onDismiss)?.();

function presentNext() {
  const next = getNext();
  if (next) present(next);
}

function removeDialog() {
  const dialog = document.querySelector<HTMLDialogElement>('dialog.app-alert');
  if (!dialog) return;
  dialog.onclose = null;
  dialog.close();
  dialog.remove();
}

function present(alert: Alert) {
  const { title, message, buttons, options } = alert;
  const dialog = createElement('dialog', 'app-alert');
  const card = createElement('div', 'app-alert-card');
  const actions = createElement('div', 'app-alert-actions');

  const close = (action?: () => void) => {
    ignoreSecondClick();
    removeDialog();
    pull(queue, [alert]);
    presentNext();
    action?.();
  };

  const isInline = buttons.length === 2 && buttons.every(({ text }) => text.length <= MAX_INLINE_LABEL_LENGTH);
  const cancelButton = findCancelButton(buttons);
  const mainButton = buttons.findLast((button) => button !== cancelButton) ?? cancelButton;
  const others = buttons.filter((button) => button !== cancelButton);
  const ordered = !cancelButton ? buttons : isInline ? [cancelButton, ...others] : [...others, cancelButton];
  // Enter must never destroy anything by accident.
  const focusedButton = mainButton?.style === 'destructive' ? cancelButton : mainButton;

  const controls = ordered.map((button) => {
    const control = createElement('button', 'app-alert-button', button.text);
    control.dataset.kind = button.style === 'destructive' ? 'destructive' : button === mainButton ? 'main' : 'plain';
    control.autofocus = button === focusedButton;
    control.onclick = () => close(button.onPress);
    return control;
  });
  actions.dataset.inline = String(isInline);
  actions.append(...controls);

  dialog.setAttribute('role', 'alertdialog');
  dialog.setAttribute('aria-modal', 'true');
  dialog.setAttribute('aria-labelledby', 'app-alert-title');
  card.append(Object.assign(createElement('h2', 'app-alert-title', title), { id: 'app-alert-title' }));
  if (message) {
    dialog.setAttribute('aria-describedby', 'app-alert-message');
    card.append(Object.assign(createElement('p', 'app-alert-message', message), { id: 'app-alert-message' }));
  }
  card.append(actions);
  dialog.append(card);

  const cancel = () => close(cancelButton ? cancelButton.onPress : options.onDismiss);
  // Keys stop here: Escape would otherwise also close the screen behind the alert.
  dialog.onkeydown = (event) => {
    event.stopPropagation();
    if (event.key === 'Escape') {
      event.preventDefault();
      if (!event.repeat) cancel();
    } else if (event.key === 'Tab') {
      event.preventDefault();
      const current = controls.findIndex((control) => control === document.activeElement);
      const next = event.shiftKey ? Math.max(current, 0) - 1 : current + 1;
      controls.at(next % controls.length)?.focus();
    }
  };
  dialog.onclick = ({ target }) => {
    if (target === dialog && options.cancelable) close(options.onDismiss);
  };
  // The browser closes dialogs by itself too, as for the back gesture on a phone.
  dialog.onclose = cancel;

  document.body.append(dialog);
  dialog.showModal();
  ignoreSecondClick();
}

/** The way out of an alert: its cancel button, its only button, or one that does nothing. */
function findCancelButton(buttons: AlertButton[]) {
  const harmless = buttons.filter(({ style }) => style !== 'destructive');
  if (buttons.length === 1) return harmless[0];
  return harmless.find(({ style }) => style === 'cancel') ?? harmless.find(({ onPress }) => !onPress);
}

function createElement<Tag extends keyof HTMLElementTagNameMap>(tag: Tag, className: string, textContent = '') {
  return Object.assign(document.createElement(tag), { className, textContent });
}
